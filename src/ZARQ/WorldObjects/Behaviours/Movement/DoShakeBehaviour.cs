using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shakes a thing, less and less, or more and more.</summary>
public class DoShakeBehaviour : SelfTriggeringBehavior
{
    /// <summary>The object that shakes; null for the behaviour's own.</summary>
    [Authored]
    private Transform _toShake;

    [Authored]
    private float _duration = 1;

    /// <summary>In metres or degrees.</summary>
    [Authored]
    private float _strength = 1;

    [Authored]
    private int _vibrato = 10;

    [Authored]
    private Ease _easeType = Ease.InSine;

    [Authored]
    private bool _doShakeRotation;

    [Authored]
    private bool _playBackwards;

    [Authored]
    private WorldObjectBehavior _behaviourToTriggerOnDone;

    private Tween _tweener;

    public override void Dispose()
    {
        Stop();
        base.Dispose();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        Stop();
        _toShake = IfAlive(_toShake) ?? Transform;
        var strength = Vector3.One * _strength;
        _tweener = (_doShakeRotation ? _toShake.ShakeRotation(_duration, strength, _vibrato) : _toShake.ShakePosition(_duration, strength, _vibrato)).WithEase(_easeType);
        if (_playBackwards)
        {
            _tweener.Complete();
            _tweener.OnRewound(OnDone);
            _tweener.PlayBackwards();
        }
        else
        {
            _tweener.OnCompleted(OnDone);
        }
    }

    private void OnDone()
    {
        IfAlive(_behaviourToTriggerOnDone)?.TriggerBehavior();
        _tweener?.Kill();
    }

    // Back in its place, or many shakes would carry it off. It rests at both ends, so it goes to the one where nobody is called.
    private void Stop()
    {
        if (_playBackwards)
        {
            _tweener?.Complete();
        }
        else
        {
            _tweener?.Rewind();
        }
        _tweener?.Kill();
        _tweener = null;
    }
}
