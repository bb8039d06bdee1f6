using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets a thing swell and spring back.</summary>
public class BounceScaleBehaviour : SelfTriggeringBehavior
{
    [Authored]
    private bool _endStateOnDone;

    [Authored]
    private bool _scaleWorldObject = true;

    [Authored]
    private Transform _overrideTransformToScale;

    [Authored]
    private Vector3 _bounceScaleValue = Vector3.One;

    [Authored]
    private int _bounceScaleVibration = 10;

    [Authored]
    private float _bounceScaleElasticity = 1;

    [Authored]
    private float _bounceDuration = 1;

    private bool _bounceScaleComplete;
    private Tween _bounce;

    public BounceScaleBehaviour() => m_TriggerOnActivate = true;

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (_bounceScaleComplete && _endStateOnDone)
        {
            _bounceScaleComplete = false;
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }

    public override void Dispose()
    {
        _bounce?.Kill();
        base.Dispose();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var scaled = _scaleWorldObject ? IfAlive(CurrentWorldObject)?.Transform : _overrideTransformToScale;
        if (!Alive(scaled))
        {
            return;
        }
        // A bounce that still swings would leave its own size behind.
        _bounce?.Rewind();
        _bounce?.Kill();
        _bounceScaleComplete = false;
        _bounce = scaled.PunchScale(_bounceScaleValue, _bounceDuration, _bounceScaleVibration, _bounceScaleElasticity).OnCompleted(() => _bounceScaleComplete = true);
    }
}
