using System;
using Engine.Numbers;

namespace ZARQ.Characters;

/// <summary>Turns a pup to what it is about to do something with.</summary>
public class FacingTargetController : BaseCharacterController
{
    /// <summary>Within this many degrees it faces a place.</summary>
    public const float DEGREES_THRESHOLD = 1;

    /// <summary>In degrees a second.</summary>
    public const float MAX_ROTATION_SPEED = 360;

    public void RotateTowardTarget(Vector3 targetPosition, bool snap, Action onRotationComplete = null)
    {
    }

    public bool IsFacingTarget(Vector3 targetPosition) => false;

    public void RotateToLocalIdentity(float duration)
    {
    }

    /// <summary>Nobody is told.</summary>
    public void CancelRotate()
    {
    }
}
