namespace ZARQ.TrailPack.Character;

/// <summary>The bikers ride away with the borrowed part until they are out of the picture.</summary>
public sealed class LeaveFixableState : BaseMovingState
{
    public override void OnBegin()
    {
        // At once: who chases them keeps them in the picture for a whole lap, and then they would visit it again.
        Controller.FixableToBreak = null;
        base.OnBegin();
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        SetToMaxSpeed();
        if (IsOffScreen())
        {
            Controller.TrailPackService.CurrentPointIndex = NextPointIndex;
            OnEnd();
        }
    }
}
