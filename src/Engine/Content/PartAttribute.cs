using System;

namespace Engine.Content;

/// <summary>
/// Marks components that are made up of each other. Content can name one by its class alone where it is used, and it is
/// made there.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PartAttribute : Attribute;

/// <summary>Marks components of which an object has one: content that names it again adds to the one that is there.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OnePerObjectAttribute : Attribute;

/// <summary>Marks the text by which a component is known in the game. In content it is also the name for others to refer to.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PartNameAttribute : Attribute;

/// <summary>Lets an object in content say one field of a component directly, as it says its place or its children.</summary>
/// <param name="word">What content calls it.</param>
/// <param name="field">The field, by its name in the code.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ObjectWordAttribute(string word, string field) : Attribute
{
    public string Word { get; } = word;

    public string Field { get; } = field;

    /// <summary>What the parts in its list are when they don't say it themselves.</summary>
    public Type? Part { get; init; }

    /// <summary>Another component that the object then has to have.</summary>
    public Type? Needs { get; init; }
}
