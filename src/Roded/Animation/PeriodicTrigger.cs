using Engine;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Animation;

/// <summary>Fires a trigger now and then: a weather vane that turns, a cat that looks up.</summary>
public sealed class PeriodicTrigger : SceneComponent
{
    [Authored]
    private AnimatorList _animators = [];

    /// <summary>Seconds until the next time; drawn anew after each.</summary>
    [Authored]
    private float _interval;

    [Authored]
    private float _minInterval;

    [Authored]
    private float _maxInterval;

    [Authored]
    private AnimatorParameter _parameter = new();

    private float _timeElapsed;

    protected override void OnFrame()
    {
        _timeElapsed += Clock.Delta;
        if (_timeElapsed >= _interval)
        {
            (_interval, _timeElapsed) = (SharedRandom.Range(_minInterval, _maxInterval), 0);
            _animators?.SetTrigger(_parameter);
        }
    }
}
