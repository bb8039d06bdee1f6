namespace ZARQ.WorldObjects;

/// <summary>The pile is gone, and the wind with it.</summary>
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
