using System;
using Engine.Motion;
using Engine.Numbers;

namespace ZARQ.Characters;

/// <summary>Turns a pup towards the thing with which it will interact.</summary>
public class FacingTargetController : BaseCharacterController
{
    /// <summary>Within this many degrees it faces a place.</summary>
    public const float DEGREES_THRESHOLD = 1;

    /// <summary>In degrees a second.</summary>
    public const float MAX_ROTATION_SPEED = 360;

    private Vector3? m_TargetPosition;
    private Action m_OnRotationComplete;
    private Tween _rotateToIdentityTweener;

    /// <summary>The pup is still turning.</summary>
    public bool IsTurning => m_TargetPosition is not null;

    /// <summary>Somebody goes on as soon as the pup has turned. Another turn in between would keep them waiting for ever.</summary>
    public bool IsAwaited => m_OnRotationComplete is not null;

    public override void Dispose()
    {
        base.Dispose();
        FinishReturn();
        CancelRotate();
    }

    public override void UpdateController(float deltaTime)
    {
        if (m_TargetPosition is not { } target)
        {
            return;
        }
        var pup = m_Character.Transform;
        pup.Rotation = Quaternion.RotateTowards(pup.Rotation, GetRotationTo(target), MAX_ROTATION_SPEED * deltaTime);
        if (IsFacingTarget(target))
        {
            Finish();
        }
    }

    public void RotateTowardTarget(Vector3 targetPosition, bool snap, Action onRotationComplete = null)
    {
        FinishReturn();
        if (snap)
        {
            m_Character.Transform.Rotation = GetRotationTo(targetPosition);
            onRotationComplete?.Invoke();
        }
        else
        {
            (m_TargetPosition, m_OnRotationComplete) = (targetPosition, onRotationComplete);
        }
    }

    public bool IsFacingTarget(Vector3 targetPosition)
    {
        var pup = m_Character.Transform;
        return Vector3.Angle(Flat(targetPosition - pup.Position), Flat(pup.Forward)) <= DEGREES_THRESHOLD;
    }

    public void RotateToLocalIdentity(float duration)
    {
        if (m_TargetPosition is { } target && m_OnRotationComplete is not null)
        {
            m_Character.Transform.Rotation = GetRotationTo(target);
            Finish();
        }
        FinishReturn();
        _rotateToIdentityTweener = m_Character.Transform.TweenLocalRotation(Quaternion.Identity, duration);
    }

    /// <summary>Stops the turning without calling the callback.</summary>
    public void CancelRotate() => (m_TargetPosition, m_OnRotationComplete) = (null, null);

    private void Finish()
    {
        var complete = m_OnRotationComplete;
        CancelRotate();
        complete?.Invoke();
    }

    private void FinishReturn()
    {
        _rotateToIdentityTweener?.Kill(complete: true);
        _rotateToIdentityTweener = null;
    }

    private Quaternion GetRotationTo(Vector3 target) => Quaternion.Look(Flat(target - m_Character.Transform.Position));

    private static Vector3 Flat(Vector3 way) => new Vector3(way.X, 0, way.Z).Normalized;
}
