using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.UI.Transitions;

/// <summary>Moves something to a place.</summary>
public sealed class MoveTransitionAsset : TransitionAsset
{
    [Authored]
    private Ease _easeType;

    /// <summary>The target is as far from the start as it says.</summary>
    [Authored]
    private bool _isRelative;

    /// <summary>In the parent's space; on a canvas, from the anchors.</summary>
    [Authored]
    private Vector3 _target;

    private Tween _tweener;
    private Vector3 _initialPosition;
    private Vector3 _targetPosition;
    private RectTransform _rectTransform;
    private Transform _transform;

    public override void StartTransition()
    {
        _tweener?.Kill();
        _rectTransform = Subject as RectTransform;
        _transform = Subject as Transform;
        _initialPosition = Alive(_rectTransform) ? AnchoredPosition : Alive(_transform) ? _transform.LocalPosition : _initialPosition;
        _targetPosition = _isRelative ? _initialPosition + _target : _target;
        _tweener = Tweens.To(static () => 0, ShowRatio, 1, Duration).WithEase(_easeType).WithDelay(Delay).OnCompleted(CompleteTransition);
        OnStarted();
    }

    public override void CompleteTransition()
    {
        if (BringToEnd(_tweener))
        {
            Forget();
            OnCompleted();
        }
    }

    public override void StopTransition()
    {
        Forget();
        _tweener?.Kill();
        OnStopped();
    }

    protected override void OnAssetDestroyed()
    {
        Forget();
        _tweener?.Kill();
        _tweener = null;
    }

    private Vector3 AnchoredPosition
    {
        get => new(_rectTransform.AnchoredPosition.X, _rectTransform.AnchoredPosition.Y, _rectTransform.LocalPosition.Z);
        set
        {
            _rectTransform.AnchoredPosition = value;
            var place = _rectTransform.LocalPosition;
            _rectTransform.LocalPosition = new Vector3(place.X, place.Y, value.Z);
        }
    }

    private void ShowRatio(float ratio)
    {
        var position = Vector3.Lerp(_initialPosition, _targetPosition, ratio);
        if (Alive(_rectTransform))
        {
            AnchoredPosition = position;
        }
        else if (Alive(_transform))
        {
            _transform.LocalPosition = position;
        }
    }

    private void Forget()
    {
        _initialPosition = _targetPosition = Vector3.Zero;
        _rectTransform = null;
        _transform = null;
    }
}
