namespace ZARQ.WorldObjects;

/// <summary>Removes the pile and stops the wind.</summary>
public sealed class SandPileCompletedBehaviour : WorldObjectEndInteractionBehaviour
{
    public override void ActivateBehavior()
    {
        var pile = CurrentWorldObject?.GetController<SandPileController>();
        base.ActivateBehavior();
        IfAlive(pile)?.SetWindBlastVFX(false);
        IfAlive(pile)?.UpdateRatio(1);
    }
}
