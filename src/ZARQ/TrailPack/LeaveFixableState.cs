namespace ZARQ.TrailPack.Character;

/// <summary>They have what they wanted, and make off with it until nobody sees them.</summary>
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
