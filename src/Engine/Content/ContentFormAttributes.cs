using System;
using System.Text.Json;

namespace Engine.Content;

/// <summary>Marks the components and records that have short words of their own.</summary>
/// <param name="kind">What the files with the words call them.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ContentWordsAttribute(string kind) : Attribute
{
    public string Kind { get; } = kind;
}

/// <summary>Marks components that content may also write by a short word alone, which says their type too.</summary>
/// <param name="kind">What the files with the words call them.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ContentPhrasesAttribute(string kind) : Attribute
{
    public string Kind { get; } = kind;
}

/// <summary>Marks records that content may also write as a row, with these fields in their order.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class ContentRowAttribute(params string[] fields) : Attribute
{
    public string[] Fields { get; } = fields;
}

/// <summary>Marks what content may also write in a form of its own.</summary>
/// <param name="form">An <see cref="IShortForm"/>.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ContentFormAttribute(Type form) : Attribute
{
    public Type Form { get; } = form;
}

/// <summary>Turns a form that is short to write into the fields of its type.</summary>
public interface IShortForm
{
    JsonElement SpellOut(JsonElement record);
}
