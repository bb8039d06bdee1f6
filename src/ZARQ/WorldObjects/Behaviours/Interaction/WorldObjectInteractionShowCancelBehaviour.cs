namespace ZARQ.WorldObjects;

/// <summary>Shows the cancel button.</summary>
public class WorldObjectInteractionShowCancelBehaviour : SelfTriggeringBehavior
{
    public WorldObjectInteractionShowCancelBehaviour() => m_TriggerOnActivate = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.GetController<WorldObjectInteractionController>()?.ShowCancelButton();
    }
}
