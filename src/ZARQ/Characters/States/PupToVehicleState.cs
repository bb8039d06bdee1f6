using Engine.Numbers;

namespace ZARQ.Characters;

/// <summary>The pup jumps back into its vehicle.</summary>
public class PupToVehicleState : PupVehicleTransitionState
{
    protected override void SetInitialPosition()
    {
    }

    protected override Vector3 GetStartPosition() => default;

    protected override Vector3 GetEndPosition() => default;

    protected override void OnPathComplete()
    {
    }

    protected override void OnAnimationComplete()
    {
    }

    protected override void DoVehicleTransition()
    {
    }
}
