using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets the wind bring the pile back as soon as neither a treat nor the pup is there any more, and ends the state.</summary>
public sealed class SandPileReturnBehaviour : WorldObjectBehavior
{
    /// <summary>Seconds.</summary>
    private const float DURATION = 1.2f;

    // In metres.
    private const float OnThePile = 2.5f;

    private Tween _tween;
    private float _ratio;

    [AliveOrNull]
    private SandPileController Pile => CurrentWorldObject?.GetController<SandPileController>();

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        _ratio = 1;
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (_tween is null && Pile is not { HoldsTreat: true } && (Pup is not { } pup || Vector3.Distance(pup.Transform.Position, Transform.Position) > OnThePile))
        {
            _tween = Tweens.To(() => _ratio, SetRatio, 0, DURATION).WithTarget(this).WithEase(Ease.OutBack).OnCompleted(() => CurrentWorldObject?.ForceEndCurrentState());
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        _tween?.Kill();
        _tween = null;
        SetRatio(0);
        Pile?.Cover();
    }

    private void SetRatio(float ratio)
    {
        _ratio = ratio;
        Pile?.UpdateRatio(ratio);
    }
}
