using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.UI.Transitions;

/// <summary>Lets something grow and shrink again, a few times.</summary>
public sealed class PulseTransitionAsset : TransitionAsset
{
    [Authored]
    private Ease _easeType;

    [Authored]
    private Vector3 _target;

    /// <summary>-1 for pulses without end.</summary>
    [Authored]
    private int _pulseCount;

    /// <summary>Seconds between two pulses.</summary>
    [Authored]
    private float _pulseInterval;

    private TweenSequence _sequence;
    private Vector3 _initialScale;

    public override void StartTransition()
    {
        if (Subject is Transform transform && Alive(transform))
        {
            if (_sequence is { IsDone: false })
            {
                // From the middle of a beat it would never find back to its size.
                _sequence.Kill();
                RestoreScale();
            }
            _initialScale = transform.LocalScale;
            _sequence = Tweens.Sequence()
                .Append(transform.TweenScale(_target, Duration))
                .Append(transform.TweenScale(_initialScale, Duration))
                .AppendInterval(_pulseInterval)
                .WithEase(_easeType).WithDelay(Delay).WithLoops(_pulseCount).OnCompleted(CompleteTransition);
        }
        OnStarted();
    }

    public override void CompleteTransition()
    {
        if (BringToEnd(_sequence))
        {
            RestoreScale();
            OnCompleted();
        }
    }

    public override void StopTransition()
    {
        _sequence?.Kill(complete: true);
        RestoreScale();
        OnStopped();
    }

    protected override void OnAssetDestroyed()
    {
        _sequence?.Kill();
        _sequence = null;
    }

    private void RestoreScale()
    {
        if (_sequence is not null && Subject is Transform transform && Alive(transform))
        {
            transform.LocalScale = _initialScale;
        }
    }
}
