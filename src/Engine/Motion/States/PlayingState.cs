using System;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Motion.States;

/// <summary>A state of an animator while it plays.</summary>
internal struct PlayingState
{
    private readonly Animator _animator;
    private readonly AnimatorValues _values;

    public PlayingState(AnimatorGraph.State state, double time, Animator animator, AnimatorValues values)
    {
        (State, _animator, _values) = (state, animator, values);
        Time = Before = time;
        IsFresh = true;
        Measure();
    }

    public AnimatorGraph.State? State { get; }

    /// <summary>Counted in rounds of the clip.</summary>
    public double Time { get; private set; }

    /// <summary>The time before the last step.</summary>
    public double Before { get; private set; }

    /// <summary>An event exactly at the start hasn't been called yet.</summary>
    public bool IsFresh { get; set; }

    /// <summary>The behaviours of the state have been entered.</summary>
    public bool IsEntered { get; set; }

    public bool IsLooping { get; private set; }

    /// <summary>Seconds of a round at speed 1.</summary>
    private float Length { get; set; }

    public readonly AnimatorStateInfo Info
        => State is null ? default : new(State.Name, State.Hash, State.PathHash, (float)Time, Length, Speed, IsLooping);

    /// <summary>The current clip; of several clips in a blend, the one with the highest weight.</summary>
    [Objects.AliveOrNull]
    public readonly AnimationClip? Clip => _animator.Replace(FindClips(out var first, out var second) < 0.5f ? first : second);

    private readonly float Speed => State!.Source.Speed * (State.SpeedBy >= 0 ? _values[State.SpeedBy] : 1);

    public void Advance(float seconds)
    {
        if (State is null)
        {
            return;
        }
        Measure();
        Before = Time;
        Time = State.TimeBy >= 0 ? _values[State.TimeBy] : Time + seconds * Speed / Length;
    }

    public readonly void Mix(Pose pose, float weight)
    {
        if (State is null || weight <= 0)
        {
            return;
        }
        var ratio = (float)(IsLooping ? Time - Math.Floor(Time) : Math.Clamp(Time, 0, 1));
        var share = FindClips(out var first, out var second);
        if (_animator.Replace(first) is { } one)
        {
            pose.Add(one, ratio, weight * (1 - share));
        }
        if (share > 0 && _animator.Replace(second) is { } other)
        {
            pose.Add(other, ratio, weight * share);
        }
    }

    // How long a round is, and whether another follows. Clips that are mixed count by their shares.
    private void Measure()
    {
        var share = FindClips(out var first, out var second);
        var (one, other) = (_animator.Replace(first), _animator.Replace(second));
        var length = Maths.Lerp(Alive(one) ? one.Length : 0, Alive(other) ? other.Length : 0, share);
        Length = length > 0 ? length : 1;
        IsLooping = Alive(one) && one.IsLooping;
    }

    // A single clip is the first one of two of which the second does not show.
    private readonly float FindClips(out AnimationClip? first, out AnimationClip? second)
    {
        first = second = State!.Source.Clip;
        if (State.Source.Blend is not { Points.Count: > 0 } blend)
        {
            return 0;
        }
        var value = _values[State.BlendBy];
        var next = 0;
        while (next < blend.Points.Count && blend.Points[next].At <= value)
        {
            next++;
        }
        var (from, to) = (blend.Points[Math.Max(0, next - 1)], blend.Points[Math.Min(next, blend.Points.Count - 1)]);
        (first, second) = (from.Clip, to.Clip);
        return Maths.InverseLerp(from.At, to.At, value);
    }
}
