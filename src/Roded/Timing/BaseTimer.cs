/*
 * Counts a duration down and reports each change of state by an event. Start resets the timer and
 * sets it running; each UpdateTime then takes time off and raises Updated, or ends the run through
 * OnTimerComplete. Pause and Resume hold and release a run, while Stop ends it early. If asked to,
 * the timer also follows the game's pauses through PauseManager, until Dispose ends that.
 */
using System;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Roded.Pausing;

namespace Roded.Timing;

/// <summary>The base of all countdowns, whether they tick by themselves or are ticked.</summary>
public abstract class BaseTimer : ITimer, IDisposable
{
    public virtual event Action<ITimer> Completed;
    public virtual event Action<ITimer> Paused;
    public virtual event Action<ITimer> Resumed;
    public virtual event Action<ITimer> Started;
    public virtual event Action<ITimer> Stopped;
    public virtual event Action<ITimer> Updated;

    private readonly bool _useUnscaledTime;

    private bool _isHandlingPauseManager;
    private bool _isHeldByGame;

    protected BaseTimer(float startTime, bool useUnscaledTime)
    {
        Duration = TimeRemaining = startTime;
        _useUnscaledTime = useUnscaledTime;
    }

    /// <summary>Holds the timer while the game is paused, if it was running.</summary>
    public bool IsHandlingPauseManager
    {
        get => _isHandlingPauseManager;
        set
        {
            if (_isHandlingPauseManager != value)
            {
                _isHandlingPauseManager = value;
                FollowGame(value);
            }
        }
    }

    /// <summary>
    /// With 1 second left of 4 this is 0.75. A duration of 0 counts as complete, which also avoids
    /// dividing by it.
    /// </summary>
    public virtual float CompletionRatio => Duration == 0 || IsCompleted ? 1 : Maths.Clamp01(1 - TimeRemaining / Duration);

    /// <summary>
    /// A new value leaves TimeRemaining as it is until Reset or Start copies it there.
    /// </summary>
    public virtual float Duration { get; set; }

    public virtual bool IsCompleted { get; private set; }

    public virtual bool IsPaused { get; private set; }

    public virtual bool IsStarted { get; private set; }

    public virtual float TimeElapsed => Duration - TimeRemaining;

    public virtual float TimeRemaining { get; protected set; }

    protected bool Disposed { get; private set; }

    protected float DeltaTime => _useUnscaledTime ? Clock.UnscaledDelta : Clock.Delta;

    public virtual void Pause()
    {
        IsPaused = true;
        Guard.Raise(Paused, this);
    }

    public virtual void Reset()
    {
        IsCompleted = false;
        IsPaused = false;
        IsStarted = false;
        TimeRemaining = Duration;
    }

    public virtual void Resume()
    {
        IsPaused = false;
        Guard.Raise(Resumed, this);
        // An idle timer begins anew with its full duration, so both Resumed and Started are
        // raised.
        if (!IsStarted)
        {
            Start();
        }
    }

    public virtual void Start()
    {
        // Clears an earlier pause or completion, so calling this during a run restarts it.
        Reset();
        IsStarted = true;
        Guard.Raise(Started, this);
    }

    /// <summary>Keeps the time that was left.</summary>
    public virtual void Stop()
    {
        IsStarted = false;
        IsCompleted = false;
        Guard.Raise(Stopped, this);
    }

    /// <summary>Removes all listeners.</summary>
    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing)
    {
        if (!Disposed)
        {
            Disposed = true;
            Completed = Paused = Resumed = Started = Stopped = Updated = null;
            FollowGame(false);
        }
    }

    protected virtual void OnTimerComplete()
    {
        // The state is settled before the event, so a listener may call Start from Completed and
        // the new run stands.
        IsStarted = false;
        IsCompleted = true;
        Guard.Raise(Completed, this);
    }

    protected virtual void UpdateTime() => UpdateTime(DeltaTime);

    protected void UpdateTime(float deltaTime)
    {
        if (!IsStarted || IsPaused)
        {
            return;
        }
        TimeRemaining -= deltaTime;
        // The last tick can overshoot: 0.01 left less 0.02 gives -0.01, and TimeElapsed then
        // exceeds Duration a little. That tick raises Completed instead of Updated.
        if (TimeRemaining <= 0)
        {
            OnTimerComplete();
        }
        else
        {
            Guard.Raise(Updated, this);
        }
    }

    private void FollowGame(bool isFollowing)
    {
        // Removing a handler that isn't there does nothing, so this also works for a first call
        // and keeps a repeated one from subscribing twice.
        PauseManager.Paused -= OnGamePaused;
        PauseManager.Resumed -= OnGameResumed;
        if (isFollowing)
        {
            PauseManager.Paused += OnGamePaused;
            PauseManager.Resumed += OnGameResumed;
        }
    }

    // Resuming starts an idle timer, so only what the game's pause has stopped may go on with the game.
    private void OnGamePaused()
    {
        _isHeldByGame = IsStarted && !IsPaused;
        if (_isHeldByGame)
        {
            Pause();
        }
    }

    private void OnGameResumed()
    {
        // A timer that was stopped or resumed by someone else during the game's pause is left as
        // it is.
        if (_isHeldByGame && IsStarted && IsPaused)
        {
            Resume();
        }
        _isHeldByGame = false;
    }
}
