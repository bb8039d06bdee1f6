using System;
using Engine.Numbers;

namespace Engine.Motion;

/// <summary>How a tween runs. They follow the call that makes it, and count from its start on.</summary>
public static class TweenSettings
{
    /// <param name="overshoot">How far the back eases go past the end; 0 not at all.</param>
    public static T WithEase<T>(this T tween, Ease ease, float overshoot = Eases.Overshoot) where T : Tween
    {
        (tween.Ease, tween.Overshoot, tween.EaseCurve) = (ease, overshoot, null);
        return tween;
    }

    /// <summary>The curve leads from 0 to 1, or wherever it likes.</summary>
    public static T WithEase<T>(this T tween, Curve curve) where T : Tween
    {
        tween.EaseCurve = curve;
        return tween;
    }

    /// <summary>Waits before it starts, though not again before its further rounds.</summary>
    public static T WithDelay<T>(this T tween, float seconds) where T : Tween
    {
        tween.Delay = Math.Max(0, seconds);
        return tween;
    }

    /// <param name="rounds"><see cref="Tween.Endless"/> goes on until it is killed.</param>
    public static T WithLoops<T>(this T tween, int rounds, TweenLoop loop = TweenLoop.Restart) where T : Tween
    {
        (tween.Rounds, tween.Loop) = (rounds < 0 ? Tween.Endless : Math.Max(1, rounds), loop);
        return tween;
    }

    /// <summary>A text or object to find it by.</summary>
    public static T WithId<T>(this T tween, object id) where T : Tween
    {
        tween.Id = id;
        return tween;
    }

    /// <summary>Ends with this object, is found by it and rests in the game's pause as it does: for those that only know a getter and a setter, and for sequences of calls.</summary>
    public static T WithTarget<T>(this T tween, object target) where T : Tween
    {
        tween.Target = target;
        return tween;
    }

    public static T OnClock<T>(this T tween, TweenClock clock) where T : Tween
    {
        tween.Clock = clock;
        return tween;
    }

    /// <summary>Ignores the time scale of the game.</summary>
    public static T InRealTime<T>(this T tween) where T : Tween
    {
        tween.IsInRealTime = true;
        return tween;
    }

    /// <summary>The end is as far from the start as it says, instead of being the end itself.</summary>
    public static T Relative<T>(this T tween) where T : Tween
    {
        tween.IsRelative = true;
        return tween;
    }

    /// <summary>Uses the given seconds as units a second; for rotations as degrees a second.</summary>
    public static T SpeedBased<T>(this T tween) where T : Tween
    {
        tween.IsSpeedBased = true;
        return tween;
    }

    /// <summary>After the delay, just before it moves for the first time.</summary>
    public static T OnStarted<T>(this T tween, Action callback) where T : Tween
    {
        tween.Started += callback;
        return tween;
    }

    /// <summary>Called after each change of the value.</summary>
    public static T OnUpdated<T>(this T tween, Action callback) where T : Tween
    {
        tween.Updated += callback;
        return tween;
    }

    /// <summary>At the end of each round, the last included.</summary>
    public static T OnRoundDone<T>(this T tween, Action callback) where T : Tween
    {
        tween.RoundDone += callback;
        return tween;
    }

    /// <summary>At its end. It may be played again from there.</summary>
    public static T OnCompleted<T>(this T tween, Action callback) where T : Tween
    {
        tween.Completed += callback;
        return tween;
    }

    /// <summary>Back at its start.</summary>
    public static T OnRewound<T>(this T tween, Action callback) where T : Tween
    {
        tween.Rewound += callback;
        return tween;
    }

    /// <summary>Called when the tween is ended early, but not at its own end or when its target is destroyed.</summary>
    public static T OnKilled<T>(this T tween, Action callback) where T : Tween
    {
        tween.Killed += callback;
        return tween;
    }
}
