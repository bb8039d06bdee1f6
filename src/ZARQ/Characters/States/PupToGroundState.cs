using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The pup jumps out of its vehicle.</summary>
public class PupToGroundState : PupVehicleTransitionState
{
    public const float ROTATE_VEHICLE_DURATION = 0.3f;
    public const string PUFF_PARTICLES_PARENT_NAME = "PuffParent";
    public const string RUN_SPEED_PARAM_NAME = "RunSpeed";

    /// <summary>A place that lies further behind the pup than this is forgotten: -1 is straight behind it.</summary>
    [Authored]
    protected float m_MoveDirectionStopThreshold = -0.8f;

    /// <summary>Without a jump.</summary>
    public void SnapPupToGround()
    {
    }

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
