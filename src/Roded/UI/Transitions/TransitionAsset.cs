using System;
using Engine.Motion;
using Engine.Objects;

namespace Roded.UI.Transitions;

/// <summary>A transition as content describes it. Whoever uses it makes a copy and gives that its subject.</summary>
public abstract class TransitionAsset : DataAsset, ITransition
{
    public virtual event Action<ITransition> Completed;
    public virtual event Action<ITransition> Started;
    public virtual event Action<ITransition> Stopped;
    public virtual event Action<ITransition, float> Updated;

    [Authored]
    private float _delay;

    [Authored]
    private float _duration;

    [Authored]
    private EngineObject _subject;

    private bool _isCompleting;

    public virtual float Delay
    {
        get => _delay;
        set => _delay = value;
    }

    public virtual float Duration
    {
        get => _duration;
        set => _duration = value;
    }

    public virtual EngineObject Subject
    {
        get => _subject;
        set => _subject = value;
    }

    /// <summary>Also called by the animation when it ends by itself.</summary>
    public abstract void CompleteTransition();

    /// <summary>One that still runs begins anew: two at a time would pull at the same thing.</summary>
    public abstract void StartTransition();

    public abstract void StopTransition();

    protected void OnCompleted() => Guard.Raise(Completed, this);

    protected void OnStarted() => Guard.Raise(Started, this);

    protected void OnStopped() => Guard.Raise(Stopped, this);

    protected void OnUpdated(float progress) => Guard.Raise(Updated, this, progress);

    /// <summary>Brings an animation to its end. False when it is that end itself that asks: then it is being completed already.</summary>
    protected bool BringToEnd(Tween tween)
    {
        if (_isCompleting)
        {
            return false;
        }
        _isCompleting = true;
        if (tween is { IsDone: false })
        {
            tween.Complete();
        }
        _isCompleting = false;
        return true;
    }
}
