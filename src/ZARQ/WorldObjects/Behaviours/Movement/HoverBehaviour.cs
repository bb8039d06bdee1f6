using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lifts a thing, and lets it bob and turn there.</summary>
public class HoverBehaviour : WorldObjectBehavior
{
    private const float RISE_DURATION = 1;

    [Authored]
    private bool _isAnchorLocal;

    /// <summary>The part that hovers.</summary>
    [Authored]
    private Transform _hoverAnchor;

    [Authored]
    private Transform _floatingPositionAnchor;

    /// <summary>Degrees a second.</summary>
    [Authored]
    private float _rotateSpeed = 40;

    /// <summary>Seconds for one way up or down.</summary>
    [Authored]
    private float _hoverSpeed = 0.8f;

    [Authored]
    private float _hoverHeight = 0.2f;

    /// <summary>Each trigger switches the hovering on or off.</summary>
    [Authored]
    private bool _togglerHoverOnTrigger;

    /// <summary>The part also hovers while it is out of the picture.</summary>
    [Authored]
    private bool _ignoreCulling;

    private TweenSequence _startFloatingSequence;
    private Tween _floatingTweener;
    private bool _isFloating;

    protected internal override bool NeedsUpdates => _ignoreCulling || CurrentWorldObject is not { MayBeSeen: false };

    private bool IsSeen => _ignoreCulling || CurrentWorldObject?.IsVisibleOnScreen(allVisible: true) is true;

    private float Height
    {
        get => _isAnchorLocal ? _hoverAnchor.LocalPosition.Y : _hoverAnchor.Position.Y;
        set
        {
            if (_isAnchorLocal)
            {
                _hoverAnchor.LocalPosition = _hoverAnchor.LocalPosition with { Y = value };
            }
            else
            {
                _hoverAnchor.Position = _hoverAnchor.Position with { Y = value };
            }
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (_isFloating && Alive(_hoverAnchor) && IsSeen)
        {
            _hoverAnchor.Rotation = Quaternion.AngleAxis(_rotateSpeed * deltaTime, Vector3.Up) * _hoverAnchor.Rotation;
        }
    }

    public override void OnVisible()
    {
        base.OnVisible();
        _floatingTweener?.Play();
    }

    public override void OnHidden()
    {
        base.OnHidden();
        if (!_ignoreCulling)
        {
            _floatingTweener?.Pause();
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (!Alive(_hoverAnchor))
        {
            return;
        }
        AtEnd(Stop);
        var place = IfAlive(_floatingPositionAnchor) ?? _hoverAnchor;
        var (height, rotation) = _isAnchorLocal ? (place.LocalPosition.Y, place.LocalRotation) : (place.Position.Y, place.Rotation);
        _startFloatingSequence = Tweens.Sequence()
            .Join(TweenHeight(height, RISE_DURATION).WithEase(Ease.OutSine))
            .Join(Tweens.To(() => _isAnchorLocal ? _hoverAnchor.LocalRotation : _hoverAnchor.Rotation, Turn, rotation, RISE_DURATION).WithTarget(_hoverAnchor).WithEase(Ease.OutSine))
            .OnCompleted(StartHovering);
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (!_togglerHoverOnTrigger || !Alive(_hoverAnchor))
        {
            return;
        }
        if (_isFloating)
        {
            Stop();
        }
        else
        {
            StartHovering();
        }
    }

    private void StartHovering()
    {
        _isFloating = true;
        _floatingTweener?.Kill();
        _floatingTweener = TweenHeight(Height + _hoverHeight, _hoverSpeed).WithEase(Ease.InOutSine).WithLoops(Tween.Endless, TweenLoop.Yoyo);
        if (!IsSeen)
        {
            _floatingTweener.Pause();
        }
    }

    private Tween<float> TweenHeight(float end, float seconds) => Tweens.To(() => Height, height => Height = height, end, seconds).WithTarget(_hoverAnchor);

    private void Turn(Quaternion rotation)
    {
        if (_isAnchorLocal)
        {
            _hoverAnchor.LocalRotation = rotation;
        }
        else
        {
            _hoverAnchor.Rotation = rotation;
        }
    }

    private void Stop()
    {
        _startFloatingSequence?.Kill();
        _floatingTweener?.Kill();
        (_startFloatingSequence, _floatingTweener, _isFloating) = (null, null, false);
    }
}
