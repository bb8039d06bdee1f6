using System;
using System.Runtime.CompilerServices;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>The parts of a bone's pose that a clip changes.</summary>
[Flags]
internal enum BoneParts
{
    None = 0,
    Position = 1,
    Rotation = 2,
    Scale = 4,
}

/// <summary>
/// A clip as poses at an even pace, so that the hundreds of bones in a street cost next to nothing. All animators share them.
/// </summary>
internal sealed class ClipFrames
{
    private const float FramesPerSecond = 30;

    private static readonly ConditionalWeakTable<AnimationClip, ClipFrames> s_all = [];

    // All bones of the first frame, then all of the second …
    private readonly BonePose[] _poses;
    private readonly int _frameCount;

    private ClipFrames(AnimationClip clip)
    {
        Bones = [.. clip.Tracks.ConvertAll(static track => track.Bone)];
        Parts = [.. clip.Tracks.ConvertAll(PartsOf)];
        _frameCount = Math.Max(1, (int)MathF.Ceiling(clip.Length * FramesPerSecond) + 1);
        _poses = new BonePose[_frameCount * Bones.Length];

        for (var frame = 0; frame < _frameCount; frame++)
        {
            var time = _frameCount > 1 ? clip.Length * frame / (_frameCount - 1) : 0;
            for (var i = 0; i < Bones.Length; i++)
            {
                ref var pose = ref _poses[frame * Bones.Length + i];
                pose = clip.PoseAt(clip.Tracks[i], time);
                if (frame > 0 && Quaternion.Dot(pose.Rotation, _poses[(frame - 1) * Bones.Length + i].Rotation) < 0)
                {
                    // The same turn, written so that the way from the frame before is the short one.
                    pose.Rotation = new Quaternion(-pose.Rotation.X, -pose.Rotation.Y, -pose.Rotation.Z, -pose.Rotation.W);
                }
            }
        }
    }

    public string[] Bones { get; }

    public BoneParts[] Parts { get; }

    public static ClipFrames Of(AnimationClip clip) => s_all.GetValue(clip, static c => new ClipFrames(c));

    /// <summary>The two frames around a moment, 0 to 1, and how far it is from the first to the second.</summary>
    public float Find(float ratio, out ReadOnlySpan<BonePose> from, out ReadOnlySpan<BonePose> to)
    {
        var at = Math.Clamp(ratio, 0, 1) * (_frameCount - 1);
        var frame = Math.Min((int)at, Math.Max(0, _frameCount - 2));
        from = _poses.AsSpan(frame * Bones.Length, Bones.Length);
        to = _poses.AsSpan(Math.Min(frame + 1, _frameCount - 1) * Bones.Length, Bones.Length);
        return at - frame;
    }

    private static BoneParts PartsOf(ClipTrack track)
        => (track.Moves.Count > 0 ? BoneParts.Position : 0)
            | (track.Turns.Count > 0 || track.Rotations.Count > 0 ? BoneParts.Rotation : 0)
            | (track.Sizes.Count > 0 ? BoneParts.Scale : 0);
}
