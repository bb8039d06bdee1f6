using System;
using System.Collections.Generic;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Engine.Content;

/// <summary>
/// Puts values into the gaps that content leaves for them: "$name" becomes the value itself, "Sounds/${name}" a longer
/// text. What has no value is left out, with the field or the place in a list that it would have filled.
/// </summary>
internal sealed partial class Gaps(IReadOnlyDictionary<string, JsonElement> values)
{
    private readonly HashSet<string> _filled = [];
    private readonly HashSet<string> _missing = [];

    /// <summary>The values that found a gap.</summary>
    public IReadOnlyCollection<string> Filled => _filled;

    /// <summary>The gaps that no value is meant for. One that is null was left out on purpose.</summary>
    public IReadOnlyCollection<string> Missing => _missing;

    public JsonElement Fill(JsonElement pattern) => JsonText.Write(writer => Write(writer, pattern));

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
                        writer.WritePropertyName(property.Name);
                        Write(writer, value, property.Value);
                    }
                }
                writer.WriteEndObject();
                break;
            case JsonValueKind.Array:
                writer.WriteStartArray();
                foreach (var item in json.EnumerateArray())
                {
                    if (Find(item) is { } value)
                    {
                        Write(writer, value, item);
                    }
                }
                writer.WriteEndArray();
                break;
            case JsonValueKind.String when json.GetString()!.Contains("${", StringComparison.Ordinal):
                writer.WriteStringValue(InnerGap().Replace(json.GetString()!, gap => Value(gap.Groups[1].Value)?.ToString() ?? ""));
                break;
            default:
                json.WriteTo(writer);
                break;
        }
    }

    // A value has no gaps of its own: whoever gave it has filled them.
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

    private JsonElement? Find(JsonElement json) => IsGap(json) ? Value(json.GetString()![1..]) : json;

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
