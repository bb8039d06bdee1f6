using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json;
using Engine.Assets;

namespace Engine.Content;

/// <summary>
/// Short words for values that content needs often. Files that end in ".words.json" define them as fields of the same
/// record. "$" stands for the text behind the word, or "$1" and "$2" for the items of its list.
/// </summary>
internal static class ContentWords
{
    /// <summary>The name under which the words of scene objects are defined.</summary>
    public const string Objects = "objects";

    private static Lazy<Dictionary<string, Dictionary<string, JsonElement>>> s_words = new(Collect);

    public static void Forget() => s_words = new(Collect);

    /// <summary>The words that records of a kind can say.</summary>
    public static IEnumerable<string> Of(string? kind) => kind is not null && s_words.Value.TryGetValue(kind, out var words) ? words.Keys : [];

    /// <summary>The same record at length. Lists that come from several words, or from the record itself, are joined in their order.</summary>
    public static JsonElement SpellOut(JsonElement record, string? kind)
    {
        if (kind is null || record.ValueKind != JsonValueKind.Object || !s_words.Value.TryGetValue(kind, out var words)
            || !record.EnumerateObject().Any(property => words.ContainsKey(property.Name)))
        {
            return record;
        }
        List<string> names = [];
        Dictionary<string, List<JsonElement>> values = [];
        Dictionary<string, JsonElement> own = [];
        void Add(JsonProperty property)
        {
            if (values.TryGetValue(property.Name, out var known))
            {
                known.Add(property.Value);
            }
            else
            {
                names.Add(property.Name);
                values[property.Name] = [property.Value];
            }
        }
        foreach (var property in record.EnumerateObject())
        {
            if (words.TryGetValue(property.Name, out var meaning))
            {
                foreach (var meant in Fill(meaning, property).EnumerateObject())
                {
                    Add(meant);
                }
            }
            else
            {
                own[property.Name] = property.Value;
                Add(property);
            }
        }
        return JsonText.Write(writer =>
        {
            writer.WriteStartObject();
            foreach (var name in names)
            {
                writer.WritePropertyName(name);
                if (values[name].Count > 1 && values[name].Exists(static value => value.ValueKind == JsonValueKind.Array))
                {
                    writer.WriteStartArray();
                    foreach (var item in values[name].SelectMany(static value => value.ValueKind == JsonValueKind.Array ? value.EnumerateArray().AsEnumerable() : [value]))
                    {
                        item.WriteTo(writer);
                    }
                    writer.WriteEndArray();
                }
                else
                {
                    // A field that the record sets itself counts more than one from a word.
                    (own.TryGetValue(name, out var said) ? said : values[name][^1]).WriteTo(writer);
                }
            }
            writer.WriteEndObject();
        });
    }

    /// <summary>The same for a component whose word says its type.</summary>
    public static JsonElement SpellOutPhrase(JsonElement component, string? kind)
    {
        if (kind is null || component.ValueKind != JsonValueKind.Object || component.TryGetProperty("type", out _))
        {
            return component;
        }
        string[] said = [.. component.EnumerateObject().Select(static property => property.Name).Intersect(Of(kind))];
        return said.Length < 2 ? SpellOut(component, kind) : throw new FormatException($"\"{said[0]}\" and \"{said[1]}\" are two things to do: each stands in braces of its own");
    }

    private static JsonElement Fill(JsonElement meaning, JsonProperty word)
    {
        var items = word.Value.ValueKind == JsonValueKind.Array ? word.Value.EnumerateArray().ToArray() : [word.Value];
        var values = new Dictionary<string, JsonElement> { [""] = word.Value };
        for (var i = 0; i < items.Length; i++)
        {
            values[$"{i + 1}"] = items[i];
        }
        var gaps = new Gaps(values);
        var filled = gaps.Fill(meaning);
        if (!gaps.Filled.Contains("") && values.Keys.Skip(1).Except(gaps.Filled).FirstOrDefault() is { } unused)
        {
            throw new FormatException($"\"{word.Name}\" says nothing with \"{values[unused]}\"");
        }
        return filled;
    }

    private static Dictionary<string, Dictionary<string, JsonElement>> Collect()
    {
        Dictionary<string, Dictionary<string, JsonElement>> all = [];
        foreach (var entry in ContentFiles.All.Where(static entry => entry.Ending == WordsReader.Ending))
        {
            foreach (var kind in TreeReader.Parse(ContentFiles.Read(entry)).EnumerateObject())
            {
                if (!all.TryGetValue(kind.Name, out var words))
                {
                    all[kind.Name] = words = [];
                }
                foreach (var word in kind.Value.EnumerateObject())
                {
                    words[word.Name] = word.Value;
                }
            }
        }
        return all;
    }
}

/// <summary>Files with short words are read by <see cref="ContentWords"/> alone.</summary>
public sealed class WordsReader : Assets.TextReader
{
    internal const string Ending = ".words.json";

    public override string[] Endings => [Ending];
}
