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

/// <summary>Lets content write a field of a component directly at the object, in the same way as the object's position.</summary>
/// <param name="word">The name in content.</param>
/// <param name="field">The name of the field in the code.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ObjectWordAttribute(string word, string field) : Attribute
{
    public string Word { get; } = word;

    public string Field { get; } = field;

    /// <summary>The type of parts in the list that don't name their own.</summary>
    public Type? Part { get; init; }

    /// <summary>Another component that is added to the object with this one.</summary>
    public Type? Needs { get; init; }
}
