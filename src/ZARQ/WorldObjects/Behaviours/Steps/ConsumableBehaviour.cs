using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Marks its object as used up when its state begins, or when it ends.</summary>
public class ConsumableBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_ConsumeOnActivate;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_ConsumeOnActivate)
        {
            CurrentWorldObject?.GetController<ConsumableController>()?.SetToConsumed();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (!m_ConsumeOnActivate && !IsLeaving)
        {
            CurrentWorldObject?.GetController<ConsumableController>()?.SetToConsumed();
        }
    }
}
