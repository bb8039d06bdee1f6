using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Triggers itself when its state begins, or when it stops, as content says.</summary>
public abstract class StateTriggeredBehavior : SelfTriggeringBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDeactivate;

    protected override bool TriggersOnActivate => m_TriggerOnActivate;

    protected override bool TriggersOnDeactivate => m_TriggerOnDeactivate;
}
