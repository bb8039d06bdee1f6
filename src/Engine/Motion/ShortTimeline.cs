using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json;
using Engine.Content;

namespace Engine.Motion;

/// <summary>
/// A timeline in short form, sorted by the objects that move, each with its path: { "Lid": { "turn": [[0, 0], [0.3, 80, 0,
/// 0, "OutBack"]] } }. Each row begins with its time in seconds, and may end with the ease of the movement to it. ["until",
/// 4] repeats the rows before it until then, and ["again", 2, 5] starts them again at these seconds. Braces may also
/// contain the objects below an object. "mirror" repeats the movement of an object that ends in R for the one on the left
/// side.
/// </summary>
internal sealed class ShortTimeline : IShortForm
{
    private static readonly string[] s_fields = [nameof(TimelineAsset.Duration), nameof(TimelineAsset.Tracks), "type"];

    // The words for an object's movements, and the fields of a key that they set.
    private static readonly Dictionary<string, string> s_moves = new()
    {
        ["move"] = nameof(TransformKey.Move),
        ["turn"] = nameof(TransformKey.Turn),
        ["size"] = nameof(TransformKey.Size),
    };

    private static readonly string[] s_words = [.. s_moves.Keys, "seen", "sprays", "acts", "calls", "sets", Mirror];

    private const string Mirror = "mirror";
    private const string Until = "until";
    private const string Again = "again";

    public JsonElement SpellOut(JsonElement record)
    {
        var things = record.EnumerateObject().Where(static property => Array.IndexOf(s_fields, property.Name) < 0).ToArray();
        return things.Length == 0 ? record : JsonText.Write(writer =>
        {
            writer.WriteStartObject();
            foreach (var property in record.EnumerateObject().Where(static property => property.Name is not nameof(TimelineAsset.Tracks)).Except(things))
            {
                property.WriteTo(writer);
            }
            writer.WriteStartArray(nameof(TimelineAsset.Tracks));
            foreach (var track in record.TryGetProperty(nameof(TimelineAsset.Tracks), out var tracks) ? tracks.EnumerateArray().AsEnumerable() : [])
            {
                track.WriteTo(writer);
            }
            foreach (var thing in things)
            {
                WriteThing(writer, thing.Name, thing.Value);
            }
            writer.WriteEndArray();
            writer.WriteEndObject();
        });
    }

    private static void WriteThing(Utf8JsonWriter writer, string thing, JsonElement json, bool isMirrored = false)
    {
        if (json.ValueKind != JsonValueKind.Object)
        {
            throw new FormatException($"timelines have no \"{thing}\"" + Spelling.Suggest(thing, s_fields));
        }
        // Things are written large, words small.
        var below = json.EnumerateObject().Where(static property => property.Value.ValueKind == JsonValueKind.Object && !char.IsLower(property.Name[0])).ToArray();
        JsonProperty[] words = [.. json.EnumerateObject().Except(below)];
        if (Array.Find(words, static word => Array.IndexOf(s_words, word.Name) < 0) is { Value.ValueKind: not JsonValueKind.Undefined } unknown)
        {
            throw new FormatException($"{thing}: there is no \"{unknown.Name}\" here" + Spelling.Suggest(unknown.Name, s_words));
        }
        WriteWords(writer, thing, words, isMirrored);
        foreach (var part in below)
        {
            WriteThing(writer, $"{thing}/{part.Name}", part.Value, isMirrored);
        }
        if (!isMirrored && json.TryGetProperty(Mirror, out var mirror) && mirror.GetBoolean())
        {
            WriteThing(writer, thing.EndsWith('R') ? thing[..^1] + "L" : throw new FormatException($"{thing}: only what ends in R can be mirrored"), json, isMirrored: true);
        }
    }

    private static void WriteWords(Utf8JsonWriter writer, string thing, JsonProperty[] words, bool isMirrored)
    {
        var moves = words.Where(static word => s_moves.ContainsKey(word.Name)).ToArray();
        if (moves.Length > 0)
        {
            WriteTrack<TransformTrack>(writer, thing, nameof(TransformTrack.Keys), moves.SelectMany(static word => RowsOf(word).Select(row => (word.Name, Row: row))), (key, to) => WriteKey(key, to, isMirrored));
        }
        foreach (var word in words.Except(moves).Where(static word => word.Name != Mirror))
        {
            switch (word.Name)
            {
                case "seen":
                    WriteTrack<ActivationTrack>(writer, thing, nameof(ActivationTrack.Clips), RowsOf(word), WriteWhile);
                    break;
                case "sprays":
                    WriteTrack<ParticleTrack>(writer, thing, nameof(ParticleTrack.Clips), RowsOf(word), WriteWhile);
                    break;
                case "acts":
                    WriteTrack<AnimatorTrack>(writer, thing, nameof(AnimatorTrack.Clips), word.Value.ValueKind == JsonValueKind.String ? [word.Value] : RowsOf(word), WriteAct);
                    break;
                case "sets":
                    foreach (var field in word.Value.EnumerateObject())
                    {
                        // "Shake.IsOn", or only "IsOn".
                        var name = field.Name.Split('.');
                        WriteTrack<FieldTrack>(writer, thing, nameof(FieldTrack.Keys), RowsOf(field), static (row, to) =>
                            WriteFields(to, row, nameof(TimelineKey.At), nameof(FieldKey.Value), nameof(TimelineKey.Ease)),
                            (nameof(FieldTrack.Component), string.Join('.', name[..^1])), (nameof(FieldTrack.Field), name[^1]));
                    }
                    break;
                default:
                    WriteTrack<CallTrack>(writer, thing, nameof(CallTrack.Calls), RowsOf(word), static (row, to) =>
                        WriteFields(to, row, nameof(TimelineCall.At), nameof(TimelineCall.Method), nameof(TimelineCall.With)));
                    break;
            }
        }
    }

    // A single row needs no further brackets.
    private static JsonElement[] RowsOf(JsonProperty word)
        => word.Value.ValueKind != JsonValueKind.Array ? throw new FormatException($"\"{word.Name}\" is a row, or a list of rows, that begin with their second")
            : word.Value.GetArrayLength() > 0 && word.Value[0].ValueKind == JsonValueKind.Array ? WriteOut(word.Value, isWay: s_moves.ContainsKey(word.Name))
            : [word.Value];

    private static JsonElement[] WriteOut(JsonElement rows, bool isWay)
    {
        List<JsonElement> all = [];
        foreach (var row in rows.EnumerateArray())
        {
            if (row.ValueKind != JsonValueKind.Array || row.GetArrayLength() < 2 || row[0].ValueKind != JsonValueKind.String)
            {
                // Only the keys of a movement have to be in order.
                if (isWay && all.Count > 0 && TimeOf(row) < TimeOf(all[^1]))
                {
                    throw new FormatException($"{row} stands behind {all[^1]}, but comes before it");
                }
                all.Add(row);
                continue;
            }
            if (all.Count == 0)
            {
                throw new FormatException($"{row} repeats the rows before it, and there are none");
            }
            JsonElement[] pattern = [.. all];
            double first = pattern[0][0].GetDouble(), last = pattern[^1][0].GetDouble();
            switch (row[0].GetString())
            {
                case Until when last > first:
                    // The last row of a round is the first of the next.
                    var end = row[1].GetDouble() + 0.0001;
                    for (var start = last; start < end; start += last - first)
                    {
                        all.AddRange(pattern.Skip(1).Select(known => At(known, known[0].GetDouble() - first + start)).TakeWhile(known => known[0].GetDouble() <= end));
                    }
                    break;
                case Again:
                    all.AddRange(row.EnumerateArray().Skip(1).SelectMany(start => pattern.Select(known => At(known, known[0].GetDouble() - first + start.GetDouble()))));
                    break;
                default:
                    throw new FormatException($"{row}: rows come back with \"{Until}\" and a second, or \"{Again}\" and some");
            }
        }
        return [.. all];
    }

    private static double? TimeOf(JsonElement row) => row.ValueKind == JsonValueKind.Array && row.GetArrayLength() > 0 && row[0].ValueKind == JsonValueKind.Number ? row[0].GetDouble() : null;

    private static JsonElement At(JsonElement row, double second) => JsonText.Write(writer =>
    {
        writer.WriteStartArray();
        writer.WriteNumberValue(Math.Round(second, 4));
        foreach (var value in row.EnumerateArray().Skip(1))
        {
            value.WriteTo(writer);
        }
        writer.WriteEndArray();
    });

    private static void WriteTrack<TTrack>(Utf8JsonWriter writer, string thing, string list, IEnumerable<JsonElement> rows, Action<JsonElement, Utf8JsonWriter> write, params (string Name, string Value)[] more)
        => WriteTrack<TTrack>(writer, thing, list, rows.Select(static row => ("", row)), (row, to) => write(row.Row, to), more);

    private static void WriteTrack<TTrack>(Utf8JsonWriter writer, string thing, string list, IEnumerable<(string Word, JsonElement Row)> rows, Action<(string Word, JsonElement Row), Utf8JsonWriter> write, params (string Name, string Value)[] more)
    {
        writer.WriteStartObject();
        writer.WriteString("type", typeof(TTrack).Name);
        writer.WriteString(nameof(TimelineTrack.Name), thing);
        foreach (var (name, value) in more)
        {
            writer.WriteString(name, value);
        }
        writer.WriteStartArray(list);
        foreach (var row in rows)
        {
            writer.WriteStartObject();
            write(row, writer);
            writer.WriteEndObject();
        }
        writer.WriteEndArray();
        writer.WriteEndObject();
    }

    private static void WriteKey((string Word, JsonElement Row) key, Utf8JsonWriter writer, bool isMirrored)
    {
        var row = key.Row.EnumerateArray().ToList();
        if (row[^1].ValueKind == JsonValueKind.String)
        {
            writer.WritePropertyName(nameof(TimelineKey.Ease));
            row[^1].WriteTo(writer);
            row.RemoveAt(row.Count - 1);
        }
        if (row.Count is not (2 or 4) || row.Exists(static number => number.ValueKind != JsonValueKind.Number))
        {
            throw new FormatException($"\"{key.Word}\": {key.Row} should be a second with one number or three, and perhaps an ease");
        }
        writer.WriteNumber(nameof(TimelineKey.At), row[0].GetSingle());
        writer.WritePropertyName(s_moves[key.Word]);
        if (row.Count == 2 && key.Word != "turn")
        {
            row[1].WriteTo(writer);
            return;
        }
        writer.WriteStartArray();
        // One number alone turns round the upright axis, as where a thing is placed.
        float[] numbers = row.Count == 2 ? [0, row[1].GetSingle(), 0] : [.. row.Skip(1).Select(static number => number.GetSingle())];
        for (var axis = 0; axis < numbers.Length; axis++)
        {
            var isTurned = isMirrored && key.Word switch { "move" => axis == 0, "turn" => axis > 0, _ => false };
            writer.WriteNumberValue(isTurned ? 0 - numbers[axis] : numbers[axis]);
        }
        writer.WriteEndArray();
    }

    private static void WriteWhile(JsonElement row, Utf8JsonWriter writer)
    {
        if (row.GetArrayLength() != 2)
        {
            throw new FormatException($"{row} should be two seconds, from and to");
        }
        writer.WriteNumber(nameof(TimelineClip.At), row[0].GetSingle());
        writer.WriteNumber(nameof(TimelineClip.Duration), row[1].GetSingle() - row[0].GetSingle());
    }

    private static void WriteAct(JsonElement row, Utf8JsonWriter writer)
    {
        if (row.ValueKind == JsonValueKind.String)
        {
            writer.WritePropertyName(nameof(AnimatorClip.Clip));
            row.WriteTo(writer);
        }
        else
        {
            WriteFields(writer, row, nameof(TimelineClip.At), nameof(AnimatorClip.Clip), nameof(TimelineClip.Duration));
        }
    }

    private static void WriteFields(Utf8JsonWriter writer, JsonElement row, params string[] fields)
    {
        if (row.GetArrayLength() > fields.Length)
        {
            throw new FormatException($"{row} is longer than {string.Join(", ", fields)}");
        }
        foreach (var (field, value) in fields.Zip(row.EnumerateArray()))
        {
            writer.WritePropertyName(field);
            value.WriteTo(writer);
        }
    }
}
