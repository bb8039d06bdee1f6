using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>The movement of one bone, which is found by its name. Empty lists leave that part of its pose unchanged.</summary>
public sealed class ClipTrack(string bone)
{
    public string Bone { get; } = bone;

    public List<(float Time, Vector3 Value)> Moves { get; } = [];
    public List<(float Time, Quaternion Value)> Rotations { get; } = [];
    public List<(float Time, Vector3 Value)> Sizes { get; } = [];

    /// <summary>Degrees around each axis; smoother between its keys than <see cref="Rotations"/>, and free to go round.</summary>
    public List<(float Time, Vector3 Value)> Turns { get; } = [];
}

/// <summary>A method that the clip calls beside the animator when it passes a time.</summary>
/// <param name="IsOptional">Nobody needs to hear it.</param>
public readonly record struct ClipEvent(float Time, string Method, string Argument = "", bool IsOptional = false);

/// <summary>
/// The movement of named bones and objects, from a model file or from a text with poses. Texts contain the differences from
/// the rest pose, so one clip fits all models with the same names, whatever their size is.
/// </summary>
public sealed class AnimationClip : EngineObject, ILargeAsset
{
    public string Name { get; set; } = "";

    /// <summary>In seconds.</summary>
    public float Length { get; set; }

    public bool IsLooping { get; set; }

    public List<ClipTrack> Tracks { get; } = [];
    public List<ClipEvent> Events { get; } = [];

    /// <summary>The pose of a track's bone at a time in seconds. Parts that the track doesn't change stay in the rest pose.</summary>
    internal BonePose PoseAt(ClipTrack track, float time)
    {
        time = IsLooping && Length > 0 ? Maths.Repeat(time, Length) : Math.Clamp(time, 0, Length);
        return new BonePose
        {
            Position = track.Moves.Count > 0 ? Smooth(track.Moves, time) : Vector3.Zero,
            Rotation = track.Turns.Count > 0 ? Quaternion.FromEuler(Smooth(track.Turns, time))
                : track.Rotations.Count > 0 ? Between(track.Rotations, time)
                : Quaternion.Identity,
            Scale = track.Sizes.Count > 0 ? Smooth(track.Sizes, time) : Vector3.One,
        };
    }

    // A round curve through the keys; looping ones flow on from the end to the start.
    private Vector3 Smooth(List<(float Time, Vector3 Value)> keys, float time)
    {
        var count = keys.Count;
        var next = 0;
        while (next < count && keys[next].Time <= time)
        {
            next++;
        }
        if (next == 0 || next == count)
        {
            return keys[next == 0 ? 0 : count - 1].Value;
        }
        // A looping clip ends as it began, so the key before the first is the last but one; wheels are a round further by then.
        var round = IsLooping ? keys[count - 1].Value - keys[0].Value : Vector3.Zero;
        Vector3 At(int i) => i < 0 ? keys[IsLooping ? Math.Max(0, count - 2) : 0].Value - round : i >= count ? keys[IsLooping ? Math.Min(1, count - 1) : count - 1].Value + round : keys[i].Value;
        var (from, to) = (keys[next - 1], keys[next]);
        float t = (time - from.Time) / (to.Time - from.Time), t2 = t * t, t3 = t2 * t;
        Vector3 before = At(next - 2), after = At(next + 1);
        Vector3 slopeFrom = (to.Value - before) * 0.5f, slopeTo = (after - from.Value) * 0.5f;
        return from.Value * (2 * t3 - 3 * t2 + 1) + slopeFrom * (t3 - 2 * t2 + t) + to.Value * (3 * t2 - 2 * t3) + slopeTo * (t3 - t2);
    }

    private static Quaternion Between(List<(float Time, Quaternion Value)> keys, float time)
    {
        var next = 0;
        while (next < keys.Count && keys[next].Time <= time)
        {
            next++;
        }
        return next == 0 || next == keys.Count
            ? keys[next == 0 ? 0 : keys.Count - 1].Value
            : Quaternion.Slerp(keys[next - 1].Value, keys[next].Value, (time - keys[next - 1].Time) / (keys[next].Time - keys[next - 1].Time));
    }
}
