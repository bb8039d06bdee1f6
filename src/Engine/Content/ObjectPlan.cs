using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json;
using Engine.Assets;
using Engine.Numbers;

namespace Engine.Content;

/// <summary>An object as a file describes it: read once, built as often as needed.</summary>
internal sealed record ObjectPlan
{
    public required string Name { get; init; }

    /// <summary>The template that stands here, or null for an object of its own.</summary>
    public TemplatePlan? Use { get; init; }

    /// <summary>It has a file of its own in a folder of such things, and is left out whole when anything in it is wrong.</summary>
    public bool StandsAlone { get; init; }

    /// <summary>The model that stands here, by its path.</summary>
    public string? Model { get; init; }

    /// <summary>What is changed in the copy of the template, by path.</summary>
    public IReadOnlyList<(string Path, JsonElement Value)> Changes { get; init; } = [];

    public Vector3? Position { get; init; }
    public Quaternion? Rotation { get; init; }
    public Vector3? Scale { get; init; }
    public bool? IsActive { get; init; }

    /// <summary>Null takes the parent's.</summary>
    public int? Layer { get; init; }

    public string? Tag { get; init; }
    public string? Id { get; init; }

    /// <summary>The place on a canvas; null for what stands in the world, or on a canvas with its defaults.</summary>
    public FieldsPlan? Rect { get; init; }

    public IReadOnlyList<ComponentPlan> Components { get; init; } = [];
    public IReadOnlyList<ObjectPlan> Children { get; init; } = [];

    /// <summary>The same with another template or model in the place of an object below it, or null when there is none of that name.</summary>
    public ObjectPlan? With(ReadOnlySpan<string> path, TemplatePlan other)
    {
        if (path.IsEmpty)
        {
            return this with { Use = other };
        }
        var children = new List<ObjectPlan>(Children);
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Name == path[0] && children[i].With(path[1..], other) is { } changed)
            {
                children[i] = changed;
                return this with { Children = children };
            }
        }
        // It may be part of the template that stands here.
        return Use?.With(path, other) is { } use ? this with { Use = use } : null;
    }

    /// <inheritdoc cref="TemplatePlan.FindType"/>
    public Type? FindType(string name)
        => Components.FirstOrDefault(component => component.As == name)?.Type ?? Use?.FindType(name) ?? Children.Select(child => child.FindType(name)).FirstOrDefault(static type => type is not null);

    /// <summary>The same place, with what a place further out says about it: for a template that is itself another one with something added.</summary>
    public ObjectPlan PlacedBy(ObjectPlan? outer) => outer is null ? this : new ObjectPlan
    {
        Name = outer.Name,
        Position = outer.Position ?? Position,
        Rotation = outer.Rotation ?? Rotation,
        Scale = outer.Scale ?? Scale,
        IsActive = outer.IsActive ?? IsActive,
        Layer = outer.Layer ?? Layer,
        Tag = outer.Tag ?? Tag,
        Id = outer.Id ?? Id,
        Rect = outer.Rect ?? Rect,
    };
}

/// <summary>A component as a file describes it.</summary>
/// <param name="Key">By which the place where it was written finds it again; null for what stands in the object's own list.</param>
/// <param name="IsShared">The object's first of this type is meant, and made only when there is none.</param>
internal sealed record ComponentPlan(Type Type, string? As, FieldsPlan Fields, string? Key = null, bool IsShared = false)
{
    /// <summary>Where it comes in the list of a template that stands here already: before the part of this name.</summary>
    public string? Before { get; init; }

    /// <summary>Not a part of its own, but more for the one of this name.</summary>
    public string? AddsTo { get; init; }

    /// <summary>The keys of those that it is written inside of, the outermost first.</summary>
    public IReadOnlyList<string> Within { get; init; } = [];
}

/// <summary>What a template or scene file holds.</summary>
/// <param name="mistake">The first line about what is wrong in it, or null.</param>
internal sealed class TemplatePlan(string file, IReadOnlyList<ObjectPlan> roots, IReadOnlyList<(string Path, Type Wanted)> needs, string? mistake = null)
{
    // The templates that stand in it.
    private readonly HashSet<TemplatePlan> _used = FindUsed(roots);

    /// <summary>For messages.</summary>
    public string File { get; } = file;

    /// <summary>Whoever uses it gives an id to something inside, and has none itself.</summary>
    public bool TakesId { get; init; }

    /// <summary>One for a template, any number for a scene.</summary>
    public IReadOnlyList<ObjectPlan> Roots { get; } = roots;

    /// <inheritdoc cref="ObjectPlan.With"/>
    public TemplatePlan? With(ReadOnlySpan<string> path, TemplatePlan other)
        => Roots[0].With(path, other) is { } root ? new TemplatePlan(File, [root], needs, mistake) { TakesId = TakesId } : null;

    /// <summary>What the component of this name is, or null when there is none.</summary>
    public Type? FindType(string name) => Roots.Select(root => root.FindType(name)).FirstOrDefault(static type => type is not null);

    /// <summary>Its own and those of all templates that it is made of.</summary>
    public IEnumerable<string> Files => _used.SelectMany(static template => template.Files).Prepend(File);

    /// <summary>What was found wrong when it was read, in its file or one that it is made of.</summary>
    public string? FindMistake() => mistake ?? _used.Select(static template => template.FindMistake()).FirstOrDefault(static found => found is not null);

    private static HashSet<TemplatePlan> FindUsed(IEnumerable<ObjectPlan> roots)
    {
        HashSet<TemplatePlan> used = [];
        foreach (var root in roots)
        {
            Collect(root, used);
        }
        return used;
    }

    private static void Collect(ObjectPlan plan, HashSet<TemplatePlan> into)
    {
        if (plan.Use is { } use)
        {
            into.Add(use);
        }
        foreach (var child in plan.Children)
        {
            Collect(child, into);
        }
    }

    /// <summary>Lets workers read all resources that building it will ask for.</summary>
    public void ReadAhead()
    {
        Resources.ReadAhead(needs);
        foreach (var template in _used)
        {
            template.ReadAhead();
        }
    }
}
