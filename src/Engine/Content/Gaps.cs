using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Engine.Content;

/// <summary>
/// Puts values into the gaps of a template: "$name" is replaced by the value itself, "Sounds/${name}" by a longer text. A
/// gap without a value is left out, with its field or its place in the list.
/// </summary>
internal sealed partial class Gaps(IReadOnlyDictionary<string, JsonElement> values)
{
    private readonly HashSet<string> _filled = [];
    private readonly HashSet<string> _missing = [];

    /// <summary>Gaps that are not meant for these values stay for others.</summary>
    public bool KeepsOthers { get; init; }

    /// <summary>The values that found a gap.</summary>
    public IReadOnlyCollection<string> Filled => _filled;

    /// <summary>The gaps that no value is meant for. One that is null was left out on purpose.</summary>
    public IReadOnlyCollection<string> Missing => _missing;

    public JsonElement Fill(JsonElement pattern) => JsonText.Write(writer =>
    {
        if (Find(pattern) is { } value)
        {
            Write(writer, value, pattern);
        }
        else
        {
            writer.WriteNullValue();
        }
    });

    private void Write(Utf8JsonWriter writer, JsonElement json)
    {
        switch (json.ValueKind)
        {
            case JsonValueKind.Object:
                writer.WriteStartObject();
                foreach (var property in json.EnumerateObject())
                {
                    if (Find(property.Value) is { } value)
                    {
                        writer.WritePropertyName(FillText(property.Name));
                        Write(writer, value, property.Value);
                    }
                }
                writer.WriteEndObject();
                break;
            case JsonValueKind.Array:
                writer.WriteStartArray();
                foreach (var item in json.EnumerateArray())
                {
                    if (FindEach(item) is { } each)
                    {
                        WriteEach(writer, each);
                    }
                    else if (Find(item) is { } value)
                    {
                        Write(writer, value, item);
                    }
                }
                writer.WriteEndArray();
                break;
            case JsonValueKind.String:
                writer.WriteStringValue(FillText(json.GetString()!));
                break;
            default:
                json.WriteTo(writer);
                break;
        }
    }

    // { "each $others": ... } stands in a list for all that was given under this name, be it nothing.
    private static JsonProperty? FindEach(JsonElement item)
    {
        if (item.ValueKind != JsonValueKind.Object)
        {
            return null;
        }
        var properties = item.EnumerateObject();
        return properties.MoveNext() && JsonMarshal.GetRawUtf8PropertyName(properties.Current).StartsWith("each $"u8) ? properties.Current : null;
    }

    // Values that a row doesn't have come from outside.
    private void WriteEach(Utf8JsonWriter writer, JsonProperty each)
    {
        if (Value(each.Name[Rows.Each.Length..].TrimStart('$')) is not { } list)
        {
            return;
        }
        var row = 0;
        foreach (var one in list.EnumerateArray())
        {
            var own = new Dictionary<string, JsonElement>(values) { [Rows.Number] = JsonText.Write(to => to.WriteNumberValue(++row)) };
            foreach (var said in one.EnumerateObject())
            {
                own[said.Name] = said.Value;
            }
            var gaps = new Gaps(own) { KeepsOthers = KeepsOthers };
            if (gaps.Find(each.Value) is { } value)
            {
                gaps.Write(writer, value, each.Value);
            }
            _filled.UnionWith(gaps._filled);
            _missing.UnionWith(gaps._missing);
        }
    }

    private string FillText(string text)
        => text.Contains("${", StringComparison.Ordinal) ? InnerGap().Replace(text, gap => IsOthers(gap.Groups[1].Value) ? gap.Value : Value(gap.Groups[1].Value)?.ToString() ?? "") : text;

    private bool IsOthers(string name) => KeepsOthers && !values.ContainsKey(name);

    // A value contains no gaps, as they were filled before.
    private void Write(Utf8JsonWriter writer, JsonElement value, JsonElement pattern)
    {
        if (IsGap(pattern))
        {
            value.WriteTo(writer);
        }
        else
        {
            Write(writer, value);
        }
    }

    private JsonElement? Find(JsonElement json) => IsGap(json) && !IsOthers(json.GetString()![1..]) ? Value(json.GetString()![1..]) : json;

    private JsonElement? Value(string name)
    {
        if (!values.TryGetValue(name, out var value))
        {
            _missing.Add(name);
            return null;
        }
        _filled.Add(name);
        return value.ValueKind is JsonValueKind.Null or JsonValueKind.Undefined ? null : value;
    }

    private static bool IsGap(JsonElement json) => json.ValueKind == JsonValueKind.String && Gap().IsMatch(json.GetString()!);

    [GeneratedRegex(@"^\$\w*$")]
    private static partial Regex Gap();

    [GeneratedRegex(@"\$\{(\w+)\}")]
    private static partial Regex InnerGap();
}
