using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;

namespace ZARQ.WorldObjects;

/// <summary>The key flies into the lock, turns, and is gone.</summary>
public sealed class GoToTreasureChestBehaviour : WorldObjectBehavior
{
    [Authored]
    private string m_Sfx = "ZARQ_TH_ChestUnlock";

    private Tween m_Sequence;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (CurrentWorldObject is not { } key || key.GetController<KeyItemController>()?.TreasureChestController is not { } chest)
        {
            return;
        }
        key.Transform.SetParent(chest.KeyItemDestination);
        SFX.Play(m_Sfx);
        m_Sequence = Tweens.Sequence()
            .Append(key.Transform.TweenLocalRotation(Vector3.Zero, 0.75f).WithEase(Ease.InOutQuint))
            .Join(key.Transform.TweenLocalPosition(Vector3.Zero, 1).WithEase(Ease.InOutQuint))
            .Append(key.Transform.TweenLocalRotation(new Vector3(90, 0, 0), 1).WithEase(Ease.InOutSine))
            .Append(key.Transform.TweenScale(0, 0.5f).WithEase(Ease.InQuint))
            .OnCompleted(() => CurrentWorldObject?.ForceEndCurrentState());
        AtEnd(() => m_Sequence.Kill());
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        CurrentWorldObject?.GetController<KeyItemController>()?.OnKeyItemReachedTreasureChest();
    }
}
