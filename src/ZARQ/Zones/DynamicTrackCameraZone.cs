using Engine.Objects;
using ZARQ.Racing;

namespace ZARQ.Zones;

/// <summary>Its camera rides along with a vehicle on a track and looks ahead.</summary>
public class DynamicTrackCameraZone : CameraZone
{
    /// <summary>In metres.</summary>
    protected const float MIN_LOOK_AHEAD_DISTANCE = 5;

    [Authored]
    protected Transform m_TrackFollow;

    [Authored]
    protected Transform m_TrackLookAt;

    /// <summary>Seconds of the way.</summary>
    [Authored]
    protected float m_LookAheadTime;

    /// <summary>The camera doesn't swing to the sides.</summary>
    [Authored]
    protected bool m_ScrapHorizontalMovement = true;

    [Authored]
    protected Transform m_VirtualCameraParent;

    /// <summary>Without one, the pup's.</summary>
    [Authored]
    protected DynamicTrackMovementHandler m_MovementHandler;

    [AliveOrNull]
    public DynamicTrackMovementHandler MovementHandler => m_MovementHandler;
}
