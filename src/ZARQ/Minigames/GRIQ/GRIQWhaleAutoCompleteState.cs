namespace ZARQ.Minigames.GRIQ;

/// <summary>The player has done nothing for long: the whale washes itself, and sprays a bystander.</summary>
public sealed class GRIQWhaleAutoCompleteState : GRIQGameplayInnerState
{
    public override void OnBegin()
    {
        base.OnBegin();
        Game.WhaleSpawnController.PlayAutoCompleteSequence(OnEnd);
    }
}
