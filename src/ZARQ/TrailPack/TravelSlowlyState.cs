namespace ZARQ.TrailPack.Character;

/// <summary>The bikers are out of the picture, and ride slowly.</summary>
public sealed class TravelSlowlyState : BaseMovingState
{
    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        SetSpeed(Controller.ActivityStats.TravelSlowlySpeed);
        if (HasEncounteredPlayer())
        {
            VOController.PlayVoiceOver(Controller.GenericFoundVO);
            ActivityContext.SetState(eZQJActivityStateID.SPEEDING);
        }
    }
}
