using System;
using System.Collections.Generic;

namespace Roded.Flow;

/// <summary>
/// The parameters of a screen, with names and types. Each screen has a class of its own, which its opener fills in and the screen reads.
/// Between them travels a table, so that Flow.xml can set values as well.
/// </summary>
public abstract class ViewParameters(Dictionary<string, object> table)
{
    /// <summary>The table that the flow hands over.</summary>
    public Dictionary<string, object> Table { get; } = table ?? [];

    /// <summary>A value of another type is an error.</summary>
    internal static T Read<T>(Dictionary<string, object> table, string key)
        => !string.IsNullOrEmpty(key) && table?.GetValueOrDefault(key) is { } value ? (T)value : default;

    /// <summary>A text with its line breaks; empty when there is none.</summary>
    internal static string ReadText(Dictionary<string, object> table, string key)
        => (table?.GetValueOrDefault(key) as string)?.Replace("\\n", "\n", StringComparison.Ordinal) ?? "";

    protected bool Has(string key) => Table.ContainsKey(key);

    protected T Get<T>(string key) => Read<T>(Table, key);

    /// <summary>Null if the value has another type.</summary>
    protected T Find<T>(string key) where T : class => Table.GetValueOrDefault(key) as T;

    /// <summary>Null where nobody said anything.</summary>
    protected bool? FindFlag(string key) => Table.TryGetValue(key, out var value) ? value is true : null;

    protected string GetText(string key) => ReadText(Table, key);

    protected void Set(string key, object value) => Table[key] = value;
}
