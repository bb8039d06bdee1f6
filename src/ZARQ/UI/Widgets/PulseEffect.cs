/*
 * Swells an object's scale and shrinks it again with two tweens in a row, once or in a loop. Pulse
 * starts the upward tween, whose completion starts the downward one, whose completion raises
 * OnPulseDone. The timed variant hooks that callback to start a timer, and the timer's end calls
 * Pulse again. For the loop to run, its interval must be above zero when Setup runs, so Initialize
 * belongs before StartTimer.
 */
using System;
using Engine;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.FrameHooks;
using Roded.Timing;

namespace ZARQ.UI.Widgets;

/// <summary>Lets something swell and shrink once.</summary>
public class PulseEffect : SceneComponent
{
    [Authored]
    protected float _maxScaleUpFactor = 0.1f;

    /// <summary>Up and down together.</summary>
    [Authored]
    protected float _duration = 1;

    protected Action OnPulseDone;

    private Tween _currentTween;
    private bool _originalScaleRecorded;
    private Vector3 _originalScale;

    public virtual void Initialize(float interval)
    {
    }

    public void Pulse()
    {
        // Recorded only once, so a pulse that begins while the object is still swollen does not
        // take the larger size as its base.
        if (!_originalScaleRecorded)
        {
            (_originalScaleRecorded, _originalScale) = (true, Transform.LocalScale);
        }
        Scale(_originalScale + Vector3.One * _maxScaleUpFactor, OnPulseUpCompleted);
    }

    /// <summary>Ends at once, at the size from before.</summary>
    public virtual void Stop()
    {
        _currentTween?.Kill();
        if (_originalScaleRecorded)
        {
            Transform.LocalScale = _originalScale;
        }
    }

    public void Pause() => _currentTween?.Pause();

    public void Resume() => _currentTween?.Play();

    protected override void OnDestroyed() => _currentTween?.Kill();

    private void OnPulseUpCompleted() => Scale(Vector3.One, OnPulseDownCompleted);

    private void OnPulseDownCompleted()
    {
        _currentTween.Kill();
        OnPulseDone?.Invoke();
    }

    private void Scale(Vector3 to, Action then)
    {
        _currentTween?.Kill();
        // Each half gets half the time: a _duration of 1 means 0.5 seconds up and 0.5 down.
        _currentTween = Transform.TweenScale(to, _duration / 2).OnCompleted(then);
    }
}

/// <summary>Pulses again and again, so many seconds from one beginning to the next.</summary>
public sealed class TimedPulseEffect : PulseEffect
{
    private readonly Timer _pulseTimer = new(0);

    /// <summary>Seconds between two pulses; 0 for none at all.</summary>
    [Authored]
    private float _interval;

    [Authored]
    private float _startDelay = 1;

    [Authored]
    private bool _delayedStart;

    private int _startDelayId = -1;
    private bool _setupComplete;

    public override void Initialize(float interval) => _interval = interval;

    public void StartTimer()
    {
        // Setup hooks the loop callback, so it may take effect only once; later starts go straight
        // to Pulse.
        Action start = _setupComplete ? Pulse : Setup;
        if (_delayedStart)
        {
            _startDelayId = DelayCall.BySeconds(_startDelay, start);
        }
        else
        {
            start();
        }
    }

    public override void Stop()
    {
        base.Stop();
        _pulseTimer.Stop();
        _pulseTimer.Completed -= OnTimerDone;
    }

    protected override void OnFrame()
    {
        if (_pulseTimer.IsStarted)
        {
            // The timer advances only through this call, so the wait between pulses stands still
            // when frames do not arrive.
            _pulseTimer.ManagedUpdate(Clock.Delta);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _pulseTimer.Dispose();
        OnPulseDone = null;
        if (_delayedStart)
        {
            DelayCall.CancelWithID(_startDelayId);
        }
    }

    private void Setup()
    {
        if (_interval > 0 && !_setupComplete)
        {
            _setupComplete = true;
            OnPulseDone += OnPulseLoopCompleted;
            Pulse();
        }
    }

    private void OnPulseLoopCompleted()
    {
        _pulseTimer.Completed += OnTimerDone;
        // The pulse's own time is taken off, as the wait begins when it ends: interval 3 and
        // duration 1 wait 2 seconds, so beginnings lie 3 apart.
        _pulseTimer.Duration = _interval - _duration;
        _pulseTimer.Start();
    }

    private void OnTimerDone(ITimer timer)
    {
        // Each round subscribes anew, so without this removal handlers would pile up and one timer
        // end would start several pulses.
        _pulseTimer.Completed -= OnTimerDone;
        Pulse();
    }
}
