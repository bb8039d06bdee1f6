using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>One part gently follows another.</summary>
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

    public bool IsEnabled
    {
        get => m_IsEnabled;
        set => m_IsEnabled = value;
    }

    /// <summary>Catches up at once.</summary>
    public void ForceSync()
    {
    }
}
