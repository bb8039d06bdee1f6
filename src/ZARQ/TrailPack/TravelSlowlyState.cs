namespace ZARQ.TrailPack.Character;

/// <summary>The bikers are out of the picture, and ride slowly.</summary>
public sealed class TravelSlowlyState : BaseMovingState
{
    public override void OnBegin()
    {
        base.OnBegin();
        SetSpeed(Controller.ActivityStats.TravelSlowlySpeed);
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (HasEncounteredPlayer())
        {
            VOController.PlayVoiceOver(Controller.GenericFoundVO);
            ActivityContext.SetState(eZQJActivityStateID.SPEEDING);
        }
    }
}
