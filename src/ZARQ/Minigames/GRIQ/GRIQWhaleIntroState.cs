namespace ZARQ.Minigames.GRIQ;

/// <summary>The next whale comes, and the cannon is ready for her.</summary>
public sealed class GRIQWhaleIntroState : GRIQGameplayInnerState
{
    public override void OnBegin()
    {
        base.OnBegin();
        Game.WhaleSpawnController.ShowWhale(OnEnd);
        if (!Game.GRIQTambloController.IsBackpackDeployed)
        {
            Game.GRIQTambloController.DeployBackpack(null);
        }
    }
}
