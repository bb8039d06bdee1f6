using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.UI.Transitions;

/// <summary>Gives something another size.</summary>
public sealed class ScaleTransitionAsset : TransitionAsset
{
    [Authored]
    private Ease _easeType;

    [Authored]
    private Vector3 _target;

    private Tween _tweener;

    public override void StartTransition()
    {
        _tweener?.Kill();
        if (Subject is Transform transform && Alive(transform))
        {
            _tweener = transform.TweenScale(_target, Duration).WithEase(_easeType).WithDelay(Delay).OnCompleted(CompleteTransition);
        }
        OnStarted();
    }

    public override void CompleteTransition()
    {
        if (BringToEnd(_tweener))
        {
            OnCompleted();
        }
    }

    public override void StopTransition()
    {
        _tweener?.Kill();
        OnStopped();
    }

    protected override void OnAssetDestroyed()
    {
        _tweener?.Kill();
        _tweener = null;
    }
}
