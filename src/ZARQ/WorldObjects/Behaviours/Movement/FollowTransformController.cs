using Engine;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets one part of the object gently follow another.</summary>
public class FollowTransformController : WorldObjectBaseController
{
    [Authored]
    protected bool m_FollowPosition;

    [Authored]
    protected Transform m_TransformToMove;

    [Authored]
    protected Transform m_PositionToFollow;

    /// <summary>Seconds it lags behind.</summary>
    [Authored]
    protected float m_PositionSmoothTime;

    [Authored]
    protected bool m_FollowRotation;

    [Authored]
    protected Transform m_TransformToRotate;

    [Authored]
    protected Transform m_RotationToFollow;

    [Authored]
    protected float m_RotationSmoothTime;

    [Authored]
    protected bool m_IsEnabled = true;

    private Vector3 m_PositionVelocity;
    private Vector3 m_RotationVelocity;

    public bool IsEnabled
    {
        get => m_IsEnabled;
        set => m_IsEnabled = value;
    }

    /// <summary>Catches up at once.</summary>
    public void ForceSync()
    {
        (m_PositionVelocity, m_RotationVelocity) = (Vector3.Zero, Vector3.Zero);
        if (m_FollowPosition)
        {
            m_TransformToMove.Position = m_PositionToFollow.Position;
        }
        if (m_FollowRotation)
        {
            m_TransformToRotate.Forward = m_RotationToFollow.Forward;
        }
    }

    public override void LateUpdateController(float deltaTime)
    {
        base.LateUpdateController(deltaTime);
        if (!m_IsEnabled)
        {
            return;
        }
        if (m_FollowPosition)
        {
            m_TransformToMove.Position = Vector3.SmoothDamp(m_TransformToMove.Position, m_PositionToFollow.Position, ref m_PositionVelocity, m_PositionSmoothTime, float.PositiveInfinity, Clock.Delta);
        }
        if (m_FollowRotation)
        {
            m_TransformToRotate.Forward = Vector3.SmoothDamp(m_TransformToRotate.Forward, m_RotationToFollow.Forward, ref m_RotationVelocity, m_RotationSmoothTime, float.PositiveInfinity, Clock.Delta);
        }
    }
}
