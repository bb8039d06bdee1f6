namespace ZARQ.WorldObjects;

/// <summary>Hides the cancel button.</summary>
public class WorldObjectInteractionHideCancelBehaviour : SelfTriggeringBehavior
{
    public WorldObjectInteractionHideCancelBehaviour() => m_TriggerOnActivate = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.GetController<WorldObjectInteractionController>()?.HideCancelButton();
    }
}
