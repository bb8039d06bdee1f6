using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Triggers itself when its state begins, or when it stops, as content says.</summary>
public abstract class SelfTriggeringBehavior : WorldObjectBehavior
{
    /// <summary>Triggers when the state begins.</summary>
    [Authored]
    protected bool m_TriggerOnActivate;

    /// <summary>Triggers when the state ends.</summary>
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
