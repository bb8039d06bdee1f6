using System;
using Engine;
using Engine.Numbers;
using Roded.Pausing;

namespace Roded.Utilities;

public delegate void OnTimerDoneDelegate(Timer timer);

/// <summary>A countdown that its owner ticks in each frame. It doesn't start again by itself.</summary>
public class Timer
{
    public Action OnDone;
    public OnTimerDoneDelegate OnTimerDone;

    /// <summary>After each tick that does not end it.</summary>
    public Action OnUpdate;

    public bool UseUnscaledTime;

    private float _timeLeft;
    private float _doneTimeOver;
    private float _startTime;
    private bool _isPaused;
    private bool _isStarted;
    private bool _isDone;

    public Timer(float time = 0, bool useUnscaledTime = false)
    {
        _startTime = _timeLeft = time;
        UseUnscaledTime = useUnscaledTime;
    }

    /// <summary>In seconds.</summary>
    public float TimeLeft => _timeLeft;

    /// <summary>By how much the last tick went past the end.</summary>
    public float DoneTimeOver => _doneTimeOver;

    public float StartTime
    {
        get => _startTime;
        set => _startTime = value;
    }

    public bool IsPaused => _isPaused;

    public bool IsStarted => _isStarted;

    /// <summary>Stands still while the game is paused.</summary>
    public bool IsHandlingPauseManager { get; set; }

    public bool IsDone => _isDone;

    public float TimeSpent => _startTime - _timeLeft;

    /// <summary>How much of the time has passed, 0 to 1.</summary>
    public float Ratio => _startTime == 0 ? 1 : Maths.Clamp01(1 - _timeLeft / _startTime);

    protected virtual float DeltaTime => UseUnscaledTime ? Clock.UnscaledDelta : Clock.Delta;

    protected bool IsTicking => _isStarted && !_isPaused && !(IsHandlingPauseManager && PauseManager.Instance.IsPaused);

    public void Start()
    {
        Reset();
        _isStarted = true;
    }

    public void Start(float time)
    {
        _startTime = time;
        Start();
    }

    public void Restart() => Start();

    public void Stop()
    {
        _isStarted = false;
        _isDone = false;
        _timeLeft = _startTime;
    }

    public void Pause() => _isPaused = true;

    /// <summary>Also starts a timer that was not running.</summary>
    public void Resume()
    {
        _isPaused = false;
        if (!_isStarted)
        {
            Start();
        }
    }

    public void Reset()
    {
        _timeLeft = _startTime;
        _doneTimeOver = 0;
        _isDone = false;
        _isPaused = false;
        _isStarted = false;
    }

    public virtual void Update()
    {
        if (IsTicking)
        {
            Tick();
        }
    }

    // Everything is set before the callbacks run, as they may start the timer again.
    protected void Tick()
    {
        _timeLeft -= DeltaTime;
        if (_timeLeft > 0)
        {
            OnUpdate?.Invoke();
            return;
        }
        _doneTimeOver = -_timeLeft;
        _timeLeft = 0;
        _isStarted = false;
        _isDone = true;
        OnDone?.Invoke();
        OnTimerDone?.Invoke(this);
    }
}
