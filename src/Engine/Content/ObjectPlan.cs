using System;
using System.Collections.Generic;
using System.Text.Json;
using Engine.Assets;
using Engine.Numbers;

namespace Engine.Content;

/// <summary>An object as a file describes it: read once, built as often as needed.</summary>
internal sealed class ObjectPlan
{
    public required string Name { get; init; }

    /// <summary>The template that stands here, or null for an object of its own.</summary>
    public TemplatePlan? Use { get; init; }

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
internal sealed record ComponentPlan(Type Type, string? As, FieldsPlan Fields);

/// <summary>What a template or scene file holds.</summary>
internal sealed class TemplatePlan(string file, IReadOnlyList<ObjectPlan> roots, IReadOnlyList<(string Path, Type Wanted)> needs, IReadOnlyCollection<TemplatePlan> used)
{
    /// <summary>For messages.</summary>
    public string File { get; } = file;

    /// <summary>One for a template, any number for a scene.</summary>
    public IReadOnlyList<ObjectPlan> Roots { get; } = roots;

    /// <summary>Lets workers read all resources that building it will ask for.</summary>
    public void ReadAhead()
    {
        Resources.ReadAhead(needs);
        foreach (var template in used)
        {
            template.ReadAhead();
        }
    }
}
