namespace ZARQ.Minigames.GRIQ;

/// <summary>Is there another whale?</summary>
public sealed class GRIQWhaleWashDoneState : GRIQGameplayInnerState
{
    public override void OnBegin()
    {
        base.OnBegin();
        Game.OnWhalePayoffDone(this);
    }
}
