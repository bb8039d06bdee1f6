using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Triggers itself when its state begins, or when it stops, as content says.</summary>
public abstract class SelfTriggeringBehavior : WorldObjectBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate;

    [Authored]
    protected bool m_TriggerOnDeactivate;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_TriggerOnActivate)
        {
            TriggerBehavior();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_TriggerOnDeactivate)
        {
            TriggerBehavior();
        }
    }
}
