namespace ZARQ.WorldObjects;

/// <summary>Lets the pup put away the tool on its back.</summary>
public class RetractCharacterBackPackBehavior : WorldObjectBehavior
{
    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        Pup?.TryDeactivateShootingVisuals(playSFX: true, onClosedCallback: null);
    }
}
