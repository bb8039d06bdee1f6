using Engine.Objects;
using ZARQ.StateMachines;

namespace ZARQ.TrailPack.Character;

/// <summary>After a race the bikers continue with their last plan.</summary>
public sealed class LeaveRaceState : BaseMovingState
{
    [Authored]
    private MachineState m_DefaultMovingState;

    public override void OnBegin()
    {
        if (Controller is { } controller && Alive(controller.FixableToBreak) && IsCurrentPointClosestToFixable(controller.FixableToBreak))
        {
            base.OnBegin();
        }
        else
        {
            ActivityContext?.SetState(m_DefaultMovingState);
        }
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        SetToMaxSpeed();
    }
}
