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

    /// <summary>The object has a file of its own in a folder of things, and is left out completely if the file contains a mistake.</summary>
    public bool StandsAlone { get; init; }

    /// <summary>The model that stands here, by its path.</summary>
    public string? Model { get; init; }

    /// <summary>The changes to the copy of the template, by path.</summary>
    public IReadOnlyList<(string Path, JsonElement Value)> Changes { get; init; } = [];

    public Vector3? Position { get; init; }
    public Quaternion? Rotation { get; init; }
    public Vector3? Scale { get; init; }
    public bool? IsActive { get; init; }

    /// <summary>Null takes the parent's.</summary>
    public int? Layer { get; init; }

    public string? Tag { get; init; }
    public string? Id { get; init; }

    /// <summary>The rectangle on a canvas; null for an object in the world, or one with the default rectangle.</summary>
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
        // The object may be a part of the template that is used here.
        return Use?.With(path, other) is { } use ? this with { Use = use } : null;
    }

    /// <inheritdoc cref="TemplatePlan.FindType"/>
    public Type? FindType(string name)
        => Components.FirstOrDefault(component => component.As == name)?.Type ?? Use?.FindType(name) ?? Children.Select(child => child.FindType(name)).FirstOrDefault(static type => type is not null);

    /// <summary>Combines two descriptions of one place, for a template that uses another one. The outer description counts more.</summary>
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
/// <param name="Key">The name of the field in which it was written; null for one in the object's own list.</param>
/// <param name="IsShared">Uses the object's first component of this type, and makes one only if there is none.</param>
internal sealed record ComponentPlan(Type Type, string? As, FieldsPlan Fields, string? Key = null, bool IsShared = false)
{
    /// <summary>Where it comes in the list of a template that stands here already: before the part of this name.</summary>
    public string? Before { get; init; }

    /// <summary>Not a part of its own, but more for the one of this name.</summary>
    public string? AddsTo { get; init; }

    /// <summary>The keys of those that it is written inside of, the outermost first.</summary>
    public IReadOnlyList<string> Within { get; init; } = [];
}

/// <summary>The content of a template or scene file.</summary>
/// <param name="mistake">The message about the first mistake in the file, or null.</param>
internal sealed class TemplatePlan(string file, IReadOnlyList<ObjectPlan> roots, IReadOnlyList<(string Path, Type Wanted)> needs, string? mistake = null)
{
    // The templates that stand in it.
    private readonly HashSet<TemplatePlan> _used = FindUsed(roots);

    /// <summary>The path of the file, for messages.</summary>
    public string File { get; } = file;

    /// <summary>An id for the template is given to an object inside it, not to the template's own object.</summary>
    public bool TakesId { get; init; }

    /// <summary>One object for a template, any number for a scene.</summary>
    public IReadOnlyList<ObjectPlan> Roots { get; } = roots;

    /// <inheritdoc cref="ObjectPlan.With"/>
    public TemplatePlan? With(ReadOnlySpan<string> path, TemplatePlan other)
        => Roots[0].With(path, other) is { } root ? new TemplatePlan(File, [root], needs, mistake) { TakesId = TakesId } : null;

    /// <summary>The type of the component with a name, or null if there is none.</summary>
    public Type? FindType(string name) => Roots.Select(root => root.FindType(name)).FirstOrDefault(static type => type is not null);

    /// <summary>Its own and those of all templates that it is made of.</summary>
    public IEnumerable<string> Files => _used.SelectMany(static template => template.Files).Prepend(File);

    /// <summary>The message about the first mistake in this file or in a template that it uses.</summary>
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
