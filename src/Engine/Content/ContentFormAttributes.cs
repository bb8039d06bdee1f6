using System;
using System.Text.Json;

namespace Engine.Content;

/// <summary>Marks components and records for which content can use short words.</summary>
/// <param name="kind">The name of the type in the files that define the words.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ContentWordsAttribute(string kind) : Attribute
{
    public string Kind { get; } = kind;
}

/// <summary>Marks components that content can write as a single short word, which also determines the type.</summary>
/// <param name="kind">The name of the type in the files that define the words.</param>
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

/// <summary>Marks types that content can also write in a special short form.</summary>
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
