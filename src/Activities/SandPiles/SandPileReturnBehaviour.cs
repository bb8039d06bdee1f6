using Engine.Motion;

namespace ZARQ.WorldObjects;

/// <summary>Lets the wind bring the pile back, and ends the state.</summary>
public sealed class SandPileReturnBehaviour : WorldObjectBehavior
{
    /// <summary>Seconds.</summary>
    private const float DURATION = 1.2f;

    private Tween _tween;
    private float _ratio;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        _ratio = 1;
        _tween = Tweens.To(() => _ratio, SetRatio, 0, DURATION).WithTarget(this).WithEase(Ease.OutBack).OnCompleted(() => CurrentWorldObject?.ForceEndCurrentState());
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        _tween?.Kill();
        SetRatio(0);
    }

    private void SetRatio(float ratio)
    {
        _ratio = ratio;
        CurrentWorldObject?.GetController<SandPileController>()?.UpdateRatio(ratio);
    }
}
