using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json;

namespace Engine.Content;

/// <summary>
/// Repeats a part of a file for each row of a table. "rows": { "pups": { "pup": ["Dorvo", "Lirra"], "x": [1, 2] } } defines
/// the table, and "each pups" repeats an object for Dorvo and Lirra, with their values in the gaps "$pup" and "$x". "$row"
/// is the number of the row, from 1.
/// </summary>
internal static class Rows
{
    private const string Table = "rows";
    internal const string Each = "each ";
    internal const string Number = "row";

    public static JsonElement WriteOut(JsonElement json)
    {
        if (json.ValueKind != JsonValueKind.Object || !json.TryGetProperty(Table, out var tables))
        {
            return json;
        }
        var rows = tables.EnumerateObject().ToDictionary(static table => table.Name, static table => ReadRows(table).ToArray());
        return JsonText.Write(writer => WriteObject(writer, json.EnumerateObject().Where(static property => property.Name != Table), rows));
    }

    private static IEnumerable<Gaps> ReadRows(JsonProperty table)
    {
        var columns = table.Value.EnumerateObject().ToArray();
        var count = columns.Max(static column => column.Value.GetArrayLength());
        if (Array.Find(columns, column => column.Value.GetArrayLength() != count) is { Value.ValueKind: not JsonValueKind.Undefined } uneven)
        {
            throw new FormatException($"\"{uneven.Name}\" of \"{table.Name}\" has {uneven.Value.GetArrayLength()} values, others {count}");
        }
        if (columns.Any(static column => column.Name == Number))
        {
            throw new FormatException($"a column of \"{table.Name}\" can't be called \"{Number}\", which is the number of the row");
        }
        for (var row = 0; row < count; row++)
        {
            var values = columns.ToDictionary(static column => column.Name, column => column.Value[row]);
            values[Number] = JsonText.Write(writer => writer.WriteNumberValue(row + 1));
            yield return new Gaps(values) { KeepsOthers = true };
        }
    }

    private static void Write(Utf8JsonWriter writer, JsonElement json, Dictionary<string, Gaps[]> tables)
    {
        switch (json.ValueKind)
        {
            case JsonValueKind.Object:
                WriteObject(writer, json.EnumerateObject(), tables);
                break;
            case JsonValueKind.Array:
                writer.WriteStartArray();
                foreach (var item in json.EnumerateArray())
                {
                    if (item.ValueKind == JsonValueKind.Object && item.EnumerateObject().ToArray() is [var only] && IsEach(only))
                    {
                        foreach (var row in Find(only, tables))
                        {
                            Write(writer, row.Fill(only.Value), tables);
                        }
                    }
                    else
                    {
                        Write(writer, item, tables);
                    }
                }
                writer.WriteEndArray();
                break;
            default:
                json.WriteTo(writer);
                break;
        }
    }

    private static void WriteObject(Utf8JsonWriter writer, IEnumerable<JsonProperty> properties, Dictionary<string, Gaps[]> tables)
    {
        writer.WriteStartObject();
        foreach (var property in properties.SelectMany(property => IsEach(property) ? Find(property, tables).SelectMany(row => row.Fill(property.Value).EnumerateObject()) : [property]))
        {
            writer.WritePropertyName(property.Name);
            Write(writer, property.Value, tables);
        }
        writer.WriteEndObject();
    }

    // "each" with a gap behind it belongs to a template, and is filled by its values.
    private static bool IsEach(JsonProperty property) => property.Name.StartsWith(Each, StringComparison.Ordinal) && !property.Name.StartsWith(Each + "$", StringComparison.Ordinal);

    private static Gaps[] Find(JsonProperty each, Dictionary<string, Gaps[]> tables)
        => tables.TryGetValue(each.Name[Each.Length..], out var rows) ? rows
            : throw new FormatException($"there are no rows \"{each.Name[Each.Length..]}\"" + Spelling.Suggest(each.Name[Each.Length..], tables.Keys));
}
