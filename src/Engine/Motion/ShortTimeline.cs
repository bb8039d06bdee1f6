using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json;
using Engine.Content;

namespace Engine.Motion;

/// <summary>
/// A timeline by the things that move in it, each by its path: { "Lid": { "turn": [[0, 0], [0.3, 80, 0, 0, "OutBack"]] } }.
/// Every row begins with its second, and may end with the ease that leads there.
/// </summary>
internal sealed class ShortTimeline : IShortForm
{
    private static readonly string[] s_fields = [nameof(TimelineAsset.Duration), nameof(TimelineAsset.Tracks), "type"];

    // What a thing can say, and the field of a key that it fills.
    private static readonly Dictionary<string, string> s_moves = new()
    {
        ["move"] = nameof(TransformKey.Move),
        ["turn"] = nameof(TransformKey.Turn),
        ["size"] = nameof(TransformKey.Size),
    };

    private static readonly string[] s_words = [.. s_moves.Keys, "seen", "sprays", "acts", "calls"];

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
                WriteThing(writer, thing);
            }
            writer.WriteEndArray();
            writer.WriteEndObject();
        });
    }

    private static void WriteThing(Utf8JsonWriter writer, JsonProperty thing)
    {
        if (thing.Value.ValueKind != JsonValueKind.Object)
        {
            throw new FormatException($"timelines have no \"{thing.Name}\"" + Spelling.Suggest(thing.Name, s_fields));
        }
        if (Spelling.FindUnknown(thing.Value, s_words) is { } mistake)
        {
            throw new FormatException($"{thing.Name}: {mistake}");
        }
        var moves = thing.Value.EnumerateObject().Where(static word => s_moves.ContainsKey(word.Name)).ToArray();
        if (moves.Length > 0)
        {
            WriteTrack<TransformTrack>(writer, thing.Name, nameof(TransformTrack.Keys), moves.SelectMany(static word => RowsOf(word).Select(row => (word.Name, Row: row))), WriteKey);
        }
        foreach (var word in thing.Value.EnumerateObject().Except(moves))
        {
            switch (word.Name)
            {
                case "seen":
                    WriteTrack<ActivationTrack>(writer, thing.Name, nameof(ActivationTrack.Clips), RowsOf(word), WriteWhile);
                    break;
                case "sprays":
                    WriteTrack<ParticleTrack>(writer, thing.Name, nameof(ParticleTrack.Clips), RowsOf(word), WriteWhile);
                    break;
                case "acts":
                    WriteTrack<AnimatorTrack>(writer, thing.Name, nameof(AnimatorTrack.Clips), word.Value.ValueKind == JsonValueKind.String ? [word.Value] : RowsOf(word), WriteAct);
                    break;
                default:
                    WriteTrack<CallTrack>(writer, thing.Name, nameof(CallTrack.Calls), RowsOf(word), static (row, to) =>
                        WriteFields(to, row, nameof(TimelineCall.At), nameof(TimelineCall.Method), nameof(TimelineCall.With)));
                    break;
            }
        }
    }

    // A single row needs no further brackets.
    private static JsonElement[] RowsOf(JsonProperty word)
        => word.Value.ValueKind != JsonValueKind.Array ? throw new FormatException($"\"{word.Name}\" is a row, or a list of rows, that begin with their second")
            : word.Value.GetArrayLength() > 0 && word.Value[0].ValueKind == JsonValueKind.Array ? [.. word.Value.EnumerateArray()]
            : [word.Value];

    private static void WriteTrack<TTrack>(Utf8JsonWriter writer, string thing, string list, IEnumerable<JsonElement> rows, Action<JsonElement, Utf8JsonWriter> write)
        => WriteTrack<TTrack>(writer, thing, list, rows.Select(static row => ("", row)), (row, to) => write(row.Row, to));

    private static void WriteTrack<TTrack>(Utf8JsonWriter writer, string thing, string list, IEnumerable<(string Word, JsonElement Row)> rows, Action<(string Word, JsonElement Row), Utf8JsonWriter> write)
    {
        writer.WriteStartObject();
        writer.WriteString("type", typeof(TTrack).Name);
        writer.WriteString(nameof(TimelineTrack.Name), thing);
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

    private static void WriteKey((string Word, JsonElement Row) key, Utf8JsonWriter writer)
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
        foreach (var number in row.Count == 2 ? [0, row[1].GetSingle(), 0] : row.Skip(1).Select(static number => number.GetSingle()))
        {
            writer.WriteNumberValue(number);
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
