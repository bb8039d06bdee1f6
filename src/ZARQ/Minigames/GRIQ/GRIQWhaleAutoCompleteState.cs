namespace ZARQ.Minigames.GRIQ;

/// <summary>Nobody has washed her for long: she does it herself, and somebody gets wet.</summary>
public sealed class GRIQWhaleAutoCompleteState : GRIQGameplayInnerState
{
    public override void OnBegin()
    {
        base.OnBegin();
        Game.WhaleSpawnController.PlayAutoCompleteSequence(OnEnd);
    }
}
