namespace ZARQ.TrailPack.Character;

/// <summary>The bikers ride away with the borrowed part until they are out of the picture.</summary>
public sealed class LeaveFixableState : BaseMovingState
{
    public override void OnBegin()
    {
        base.OnBegin();
        SetToMaxSpeed();
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (IsOffScreen())
        {
            Controller.FixableToBreak = null;
            Controller.TrailPackService.CurrentPointIndex = NextPointIndex;
            OnEnd();
        }
    }
}
