namespace ZARQ.Minigames.GRIQ;

/// <summary>Decides whether another whale comes.</summary>
public sealed class GRIQWhaleWashDoneState : GRIQGameplayInnerState
{
    public override void OnBegin()
    {
        base.OnBegin();
        Game.OnWhalePayoffDone(this);
    }
}
