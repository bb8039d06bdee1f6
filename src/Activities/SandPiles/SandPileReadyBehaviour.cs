namespace ZARQ.WorldObjects;

/// <summary>A pile that waits for a pup to come and blow it away.</summary>
public sealed class SandPileReadyBehaviour : WorldObjectInteractionBehaviour
{
    public override void StartInteraction()
    {
        base.StartInteraction();
        CurrentWorldObject?.ForceEndCurrentState();
    }
}
