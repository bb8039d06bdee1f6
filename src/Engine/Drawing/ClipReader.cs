using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json;
using Engine.Assets;
using Engine.Content;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>
/// Reads clips in text form. Each bone has "turn" (degrees), "move" and "size", with keys [time, x, y, z] relative to the
/// rest pose, or a regular "sway": { "turn": [0, 0, 8], "times": 2, "from": 0.25 }. A "step" moves a leg without letting
/// the paw slide: { "reach": 30, "lift": 0.1, "ground": 0.6, "from": 0 }. A bone that ends in R can be mirrored.
/// </summary>
public sealed class ClipReader : AssetReader
{
    private const int SwaySteps = 16;

    public override string[] Endings => [".clip.json"];

    public override Type[] Makes => [typeof(AnimationClip)];

    public override object Read(AssetFile file, Type wanted)
    {
        var json = TreeReader.Parse(file);
        var field = "length";
        try
        {
            CheckWords(json, "length", "loop", "bones", "events");
            var clip = new AnimationClip
            {
                Name = file.Path[(file.Path.LastIndexOf('/') + 1)..],
                Length = json.Needed("length").GetSingle(),
                IsLooping = json.TryGetProperty("loop", out var loop) && loop.GetBoolean(),
            };
            foreach (var bone in json.Needed("bones").EnumerateObject())
            {
                field = bone.Name;
                ReadBone(clip, bone.Name, bone.Value);
            }
            field = "events";
            if (json.TryGetProperty("events", out var events))
            {
                clip.Events.AddRange(events.EnumerateArray().Select(static e => new ClipEvent(
                    e.Needed("at").GetSingle(), e.Needed("call").GetString()!, e.TryGetProperty("with", out var with) ? with.ToString() : "")));
            }
            // The clip's poses take longer than a frame has for them.
            ClipFrames.Of(clip);
            return clip;
        }
        catch (Exception exception) when (exception is InvalidOperationException or KeyNotFoundException or FormatException or IndexOutOfRangeException)
        {
            throw new ContentException(file.Path, null, field, exception.Message, exception);
        }
    }

    private static void CheckWords(JsonElement json, params string[] known)
    {
        if (Spelling.FindUnknown(json, known) is { } mistake)
        {
            throw new FormatException(mistake);
        }
    }

    private static void ReadBone(AnimationClip clip, string name, JsonElement json)
    {
        CheckWords(json, "turn", "move", "size", "sway", "step", "mirror");
        var track = new ClipTrack(name);
        AddKeys(track.Turns, json, "turn", clip, 0);
        AddKeys(track.Moves, json, "move", clip, 0);
        AddKeys(track.Sizes, json, "size", clip, 1);
        if (json.TryGetProperty("step", out var step))
        {
            AddStep(track, step, clip);
        }
        clip.Tracks.Add(track);
        if (name.EndsWith('R') && json.TryGetProperty("mirror", out var mirror) && mirror.ValueKind != JsonValueKind.False)
        {
            // A number lets the other side follow by that part of the clip, as legs do.
            var shift = mirror.ValueKind == JsonValueKind.Number ? mirror.GetSingle() * clip.Length : 0;
            var other = new ClipTrack(name[..^1] + "L");
            Copy(track.Turns, other.Turns, clip.Length, shift, static v => new Vector3(v.X, -v.Y, -v.Z));
            Copy(track.Moves, other.Moves, clip.Length, shift, static v => new Vector3(-v.X, v.Y, v.Z));
            Copy(track.Sizes, other.Sizes, clip.Length, shift, static v => v);
            clip.Tracks.Add(other);
        }
    }

    private static void AddKeys(List<(float, Vector3)> keys, JsonElement json, string name, AnimationClip clip, float rest)
    {
        if (json.TryGetProperty(name, out var list))
        {
            foreach (var key in list.EnumerateArray())
            {
                if (keys.Count > 0 && key[0].GetSingle() < keys[^1].Item1)
                {
                    throw new FormatException($"\"{name}\" has {key} behind a later row");
                }
                if (key.GetArrayLength() is not (2 or 4))
                {
                    throw new FormatException($"\"{name}\" has {key}, but a row is a time with one number or three");
                }
                keys.Add((key[0].GetSingle(), key.GetArrayLength() == 2
                    ? Vector3.One * key[1].GetSingle()
                    : new Vector3(key[1].GetSingle(), key[2].GetSingle(), key[3].GetSingle())));
            }
        }
        if (!json.TryGetProperty("sway", out var sway) || !sway.TryGetProperty(name, out var swing))
        {
            return;
        }
        CheckWords(sway, "turn", "move", "size", "times", "from");
        float times = sway.TryGetProperty("times", out var t) ? t.GetSingle() : 1, from = sway.TryGetProperty("from", out var f) ? f.GetSingle() : 0;
        var reach = ValueReader.ReadVector3(swing);
        var steps = (int)(SwaySteps * MathF.Max(1, times));
        var before = keys.ToArray();
        keys.Clear();
        for (var i = 0; i <= steps; i++)
        {
            var ratio = (float)i / steps;
            var own = before.Length == 0 ? Vector3.One * rest : Between(before, ratio * clip.Length);
            keys.Add((ratio * clip.Length, own + reach * MathF.Sin((ratio * times + from) * MathF.Tau)));
        }
    }

    // On the ground the paw goes back evenly, as the ground does below the body, and stays as low; then it is lifted forward.
    private static void AddStep(ClipTrack track, JsonElement json, AnimationClip clip)
    {
        CheckWords(json, "reach", "lift", "ground", "from", "leg");
        float Read(string name, float usual) => json.TryGetProperty(name, out var value) ? value.GetSingle() : usual;
        float reach = Read("reach", 30) * MathF.PI / 180, lift = Read("lift", 0.1f), ground = Read("ground", 0.5f), from = Read("from", 0), leg = Read("leg", 0.45f);
        for (var i = 0; i <= SwaySteps * 2; i++)
        {
            var ratio = Maths.Repeat((float)i / (SwaySteps * 2) - from, 1);
            var isDown = ratio < ground;
            var way = isDown ? 1 - 2 * ratio / ground : -MathF.Cos((ratio - ground) / (1 - ground) * MathF.PI);
            var angle = MathF.Asin(way * MathF.Sin(reach));
            var height = isDown ? leg * (MathF.Cos(angle) - 1) : leg * (MathF.Cos(reach) - 1) + lift * MathF.Sin((ratio - ground) / (1 - ground) * MathF.PI);
            var time = clip.Length * i / (SwaySteps * 2);
            track.Turns.Add((time, new Vector3(-angle * 180 / MathF.PI, 0)));
            track.Moves.Add((time, new Vector3(0, height)));
        }
    }

    private static Vector3 Between((float Time, Vector3 Value)[] keys, float time)
    {
        var next = Array.FindIndex(keys, key => key.Time > time);
        return next < 0 ? keys[^1].Value : next == 0 ? keys[0].Value
            : Vector3.Lerp(keys[next - 1].Value, keys[next].Value, Maths.SmoothStep(0, 1, (time - keys[next - 1].Time) / (keys[next].Time - keys[next - 1].Time)));
    }

    private static void Copy(List<(float Time, Vector3 Value)> from, List<(float Time, Vector3 Value)> to, float length, float shift, Func<Vector3, Vector3> turn)
    {
        if (from.Count == 0)
        {
            return;
        }
        if (shift == 0)
        {
            to.AddRange(from.Select(key => (key.Time, turn(key.Value))));
            return;
        }
        for (var i = 0; i <= SwaySteps; i++)
        {
            var time = length * i / SwaySteps;
            to.Add((time, turn(Between([.. from], Maths.Repeat(time - shift, length)))));
        }
    }
}
