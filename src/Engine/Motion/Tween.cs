using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>Which clock moves a tween.</summary>
public enum TweenClock
{
    /// <summary>The engine updates the tween in each frame. Tweens of the interface go on during a pause; those of paused things wait.</summary>
    Engine,

    /// <summary>The game's, stepped by the scene view and still in a pause.</summary>
    Game,
}

/// <summary>How the next round of a tween begins.</summary>
public enum TweenLoop
{
    /// <summary>Each round starts at the beginning.</summary>
    Restart,

    /// <summary>Every other round runs backwards.</summary>
    Yoyo,

    /// <summary>Where the last one ended, and on. A sequence starts over instead.</summary>
    Incremental,
}

/// <summary>
/// Changes a value over time. A tween starts by itself with the next step of its clock, and only then reads the start
/// value. It ends silently when its target is destroyed. It can be kept and played again after its end. Its settings are
/// set when it is made: see <see cref="TweenSettings"/>.
/// </summary>
public abstract class Tween : IWaitable
{
    /// <summary>As a number of rounds: the tween runs until it is ended.</summary>
    public const int Endless = -1;

    // Sums of frames never meet the end of a sequence exactly.
    private const double Tiny = 1e-6;

    private double _waited;
    private bool _isBackward;

    // Goes up when somebody ends or moves it, perhaps from one of its own callbacks: the step that is running then stops.
    private int _jumps;

    private protected Tween() => Tweens.List(this);

    /// <summary>Played to its end, or killed.</summary>
    public bool IsDone { get; private set; }

    /// <summary>Moves with its clock; false when paused, at its end, or inside a sequence.</summary>
    public bool IsPlaying { get; private set; } = true;

    public TweenClock Clock { get; internal set; } = Tweens.DefaultClock;

    /// <summary>A text or object to find it by.</summary>
    public object? Id { get; internal set; }

    /// <summary>The object that the tween changes. When it is destroyed, the tween ends without calling any handler.</summary>
    public object? Target { get; internal set; }

    /// <summary>How fast it plays; 1 is as fast as its clock.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Seconds a round takes. Of a speed-based one it is known once it has started.</summary>
    public float Duration => (float)Length;

    /// <summary>Seconds it has played over all rounds, without the delay.</summary>
    public float Elapsed => (float)(Round * Length + Time);

    /// <summary>How much of all its rounds has passed, 0 to 1; of an endless one, how much of the round.</summary>
    public float ElapsedRatio
    {
        get
        {
            var ofRound = Length > 0 ? Time / Length : IsDone && !IsKilled ? 1 : 0;
            return (float)(Rounds == Endless ? ofRound : (Round + ofRound) / Rounds);
        }
    }

    internal bool IsKilled { get; private set; }
    internal bool IsListed { get; set; }

    /// <summary>The sequence it is part of, which alone moves it then.</summary>
    internal TweenSequence? Sequence { get; set; }

    // Settings.
    internal float Delay { get; set; }
    internal int Rounds { get; set; } = 1;
    internal TweenLoop Loop { get; set; }
    internal Ease Ease { get; set; }
    internal Curve? EaseCurve { get; set; }
    internal float Overshoot { get; set; } = Eases.Overshoot;
    internal bool IsRelative { get; set; }
    internal bool IsSpeedBased { get; set; }
    internal bool IsInRealTime { get; set; }
    internal Action? Started { get; set; }
    internal Action? Updated { get; set; }
    internal Action? RoundDone { get; set; }
    internal Action? Completed { get; set; }
    internal Action? Rewound { get; set; }
    internal Action? Killed { get; set; }

    /// <summary>Seconds a round takes.</summary>
    internal double Length { get; set; }

    /// <summary>Delay and all rounds.</summary>
    internal double WholeLength => Delay + Length * Rounds;

    internal bool IsTargetGone => Target is EngineObject target && !Alive(target);

    /// <summary>The target stops during a pause of the game. Controls don't, as they still have to slide away.</summary>
    internal virtual bool IsHeld => !IsInRealTime && Target is SceneComponent part && Alive(part) && part.Transform is not RectTransform && Frame.GamePause.Holds(part.SceneObject);

    private protected bool HasBegun { get; private set; }

    /// <summary>Rounds that are over.</summary>
    private protected int Round { get; private set; }

    /// <summary>Seconds since the round began.</summary>
    private protected double Time { get; private set; }

    /// <summary>The same as a place on the way there, which every other round of a yoyo goes back.</summary>
    private protected double Place => IsGoingBack ? Length - Time : Time;

    /// <summary>How far it is in the round, after the ease.</summary>
    private protected float EasedRatio
    {
        get
        {
            var ratio = Length > 0 ? (float)(Place / Length) : IsGoingBack ? 0 : 1;
            return EaseCurve?.Evaluate(ratio) ?? Eases.Evaluate(Ease == Ease.Default ? DefaultEase : Ease, ratio, Overshoot);
        }
    }

    private protected virtual Ease DefaultEase => Ease.OutQuad;

    private double Moment => _waited + Round * Length + Time;

    private bool IsGoingBack => Loop == TweenLoop.Yoyo && (Round & 1) == 1;

    /// <summary>Goes on after a pause, or forward after it played backwards.</summary>
    public void Play() => Resume(backward: false);

    /// <summary>Back to its start, and stops there.</summary>
    public void PlayBackwards() => Resume(backward: true);

    /// <summary>Called from one of the tween's own events, this stops it at once, before the next event of the same step.</summary>
    public void Pause()
    {
        _jumps++;
        IsPlaying = false;
    }

    /// <summary>Back to its start at once, where it waits to be played.</summary>
    public void Rewind()
    {
        if (IsKilled || Sequence is not null)
        {
            return;
        }
        ReturnToStart();
        IsPlaying = false;
        Tweens.List(this);
        if (HasBegun)
        {
            Call(Rewound);
        }
    }

    /// <summary>From the start once more, with its delay.</summary>
    public void Restart()
    {
        if (!IsKilled && Sequence is null)
        {
            ReturnToStart();
            Play();
        }
    }

    /// <summary>Jumps to the end and calls everybody back on the way. An endless one has no end and goes on.</summary>
    public void Complete()
    {
        if (Sequence is null)
        {
            JumpToEnd();
        }
    }

    /// <summary>
    /// Ends the tween for good. Its target stays as it is, and only the handlers for this case are called. With <c>complete</c>
    /// the tween is completed first.
    /// </summary>
    public void Kill(bool complete = false)
    {
        if (IsKilled)
        {
            return;
        }
        if (complete)
        {
            JumpToEnd();
        }
        if (!IsKilled)
        {
            End();
            Call(Killed);
        }
    }

    /// <summary>Ends it without a word.</summary>
    internal void End()
    {
        _jumps++;
        IsKilled = IsDone = true;
        IsPlaying = false;
    }

    internal void Step(float seconds)
    {
        var way = seconds * Speed;
        if (_isBackward != way < 0)
        {
            Try(Math.Abs(way), true, static (tween, way, tells) => tween.Backward(way, tells));
        }
        else
        {
            Try(Math.Abs(way), true, static (tween, way, tells) => tween.Forward(way, tells));
        }
    }

    /// <summary>Adds itself, when it has this id or moves this thing.</summary>
    internal virtual void Find(object idOrTarget, List<Tween> into)
    {
        if (IsAbout(idOrTarget))
        {
            into.Add(this);
        }
    }

    private protected bool IsAbout(object idOrTarget)
        => Equals(Id, idOrTarget) || Equals(Target, idOrTarget) || (Target is SceneComponent part && ReferenceEquals(part.SceneObject, idOrTarget));

    /// <summary>Calculates the length. For a tween with a speed, the given seconds are units a second.</summary>
    internal void FindLength()
    {
        var way = FindWay();
        if (IsSpeedBased)
        {
            Length = Length > 0 ? way / Length : 0;
            IsSpeedBased = false;
        }
    }

    /// <summary>For a sequence: goes on up to a moment since its own start, delay included.</summary>
    internal void MoveOnTo(double moment, bool tells)
    {
        var now = Moment;
        if (!IsDone && moment >= now && !IsTargetGone)
        {
            Try(moment >= WholeLength - Tiny ? double.PositiveInfinity : moment - now, tells, static (tween, way, tells) => tween.Forward(way, tells));
        }
    }

    /// <summary>Moves the tween back to a moment.</summary>
    internal void MoveBackTo(double moment, bool tells)
    {
        var now = Moment;
        if (!IsKilled && moment < now && !IsTargetGone)
        {
            Try(now - Math.Max(moment, _waited), tells, static (tween, way, tells) => tween.Backward(way, tells));
            _waited = Math.Min(moment, _waited);
        }
    }

    /// <summary>Looks where it begins and where it leads, and says how long the way is.</summary>
    private protected virtual float FindWay() => 0;

    /// <summary>Puts everything where it belongs at <see cref="Place"/>.</summary>
    private protected abstract void Show(bool tells);

    /// <summary>Prepares a new round. A sequence first puts back everything that it has moved.</summary>
    private protected virtual void StartOver()
    {
    }

    private protected int Jumps => _jumps;

    private protected void Call(Action? callback)
    {
        if (callback is null)
        {
            return;
        }
        try
        {
            callback();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, Target ?? callback.Target);
        }
    }

    // An error in one tween must not stop the others.
    private void Try(double way, bool tells, Action<Tween, double, bool> move)
    {
        try
        {
            move(this, way, tells);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, Target);
            End();
        }
    }

    private void Resume(bool backward)
    {
        if (IsKilled || (IsDone && !backward) || Sequence is not null)
        {
            return;
        }
        _isBackward = backward;
        IsDone = false;
        IsPlaying = true;
        Tweens.List(this);
    }

    private void JumpToEnd()
    {
        if (IsTargetGone)
        {
            End();
        }
        else if (!IsDone && Rounds != Endless)
        {
            _jumps++;
            _waited = Delay;
            Try(double.PositiveInfinity, true, static (tween, way, tells) => tween.Forward(way, tells));
        }
    }

    private void ReturnToStart()
    {
        _jumps++;
        _waited = 0;
        IsDone = false;
        if (IsTargetGone)
        {
            End();
        }
        else if (HasBegun)
        {
            Round = 0;
            Time = 0;
            Show(tells: false);
        }
    }

    private void Forward(double seconds, bool tells)
    {
        if (IsDone)
        {
            return;
        }
        if (_waited < Delay)
        {
            var wait = Math.Min(seconds, Delay - _waited);
            _waited += wait;
            seconds -= wait;
            if (_waited < Delay)
            {
                return;
            }
        }
        var jumps = _jumps;
        if (!HasBegun)
        {
            HasBegun = true;
            FindLength();
            Call(tells ? Started : null);
        }
        while (jumps == _jumps)
        {
            var left = Length - Time;
            if (seconds < left)
            {
                Time += seconds;
                ShowAndTell(tells, jumps);
                return;
            }
            seconds -= left;
            Time = Length;
            var isLast = Rounds != Endless && Round + 1 >= Rounds;
            if (isLast)
            {
                Finish(tells, jumps);
                return;
            }
            Show(tells);
            CallUnlessMoved(tells ? RoundDone : null, jumps);
            if (jumps != _jumps)
            {
                return;
            }
            Round++;
            Time = 0;
            if (Loop != TweenLoop.Yoyo)
            {
                StartOver();
            }
            if (Length <= 0 && Rounds == Endless)
            {
                // An endless tween without length would never leave this loop: one round a step is enough.
                return;
            }
        }
    }

    // The tween counts as done before its callbacks run, as they may start it again.
    private void Finish(bool tells, int jumps)
    {
        ShowAndTell(tells, jumps);
        if (jumps != _jumps)
        {
            return;
        }
        IsDone = true;
        IsPlaying = false;
        if (tells)
        {
            CallUnlessMoved(RoundDone, jumps);
            CallUnlessMoved(Completed, jumps);
        }
    }

    private void Backward(double seconds, bool tells)
    {
        if (!HasBegun)
        {
            IsPlaying = false;
            return;
        }
        IsDone = false;
        var jumps = _jumps;
        while (jumps == _jumps)
        {
            if (seconds < Time)
            {
                Time -= seconds;
                ShowAndTell(tells, jumps);
                return;
            }
            seconds -= Time;
            Time = 0;
            if (Round == 0)
            {
                IsPlaying = false;
                ShowAndTell(tells, jumps);
                CallUnlessMoved(tells ? Rewound : null, jumps);
                return;
            }
            Show(tells);
            Round--;
            Time = Length;
            Show(tells: false);
        }
    }

    private void ShowAndTell(bool tells, int jumps)
    {
        Show(tells);
        CallUnlessMoved(tells ? Updated : null, jumps);
    }

    private void CallUnlessMoved(Action? callback, int jumps)
    {
        if (jumps == _jumps)
        {
            Call(callback);
        }
    }
}
