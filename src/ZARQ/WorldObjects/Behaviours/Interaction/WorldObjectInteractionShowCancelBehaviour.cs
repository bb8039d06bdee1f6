using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows the cancel button.</summary>
public class WorldObjectInteractionShowCancelBehaviour : StateTriggeredBehavior
{
    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.GetController<WorldObjectInteractionController>()?.ShowCancelButton();
    }
}
