using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows the cancel button.</summary>
public class WorldObjectInteractionShowCancelBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDeactivate;

    protected override bool TriggersOnActivate => m_TriggerOnActivate;

    protected override bool TriggersOnDeactivate => m_TriggerOnDeactivate;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.GetController<WorldObjectInteractionController>()?.ShowCancelButton();
    }
}
