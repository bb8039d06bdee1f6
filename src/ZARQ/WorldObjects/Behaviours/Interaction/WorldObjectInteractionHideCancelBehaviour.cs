using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Hides the cancel button.</summary>
public class WorldObjectInteractionHideCancelBehaviour : StateTriggeredBehavior
{
    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.GetController<WorldObjectInteractionController>()?.HideCancelButton();
    }
}
