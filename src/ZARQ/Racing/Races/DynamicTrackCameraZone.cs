using System;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Racing;
using ZARQ.Services;

namespace ZARQ.Zones;

/// <summary>Its camera rides along with a vehicle on a track and looks ahead.</summary>
public sealed class DynamicTrackCameraZone : CameraZone
{
    /// <summary>In metres.</summary>
    private const float MIN_LOOK_AHEAD_DISTANCE = 5;

    /// <summary>Stays with the vehicle.</summary>
    [Authored]
    private Transform m_TrackFollow;

    /// <summary>Runs ahead of it.</summary>
    [Authored]
    private Transform m_TrackLookAt;

    /// <summary>Seconds of the way.</summary>
    [Authored]
    private float m_LookAheadTime;

    /// <summary>The camera doesn't swing to the sides.</summary>
    [Authored]
    private bool m_ScrapHorizontalMovement = true;

    [Authored]
    private Transform m_VirtualCameraParent;

    /// <summary>Null for the movement handler of the pup.</summary>
    [Authored]
    private DynamicTrackMovementHandler m_MovementHandler;

    private bool m_MovementFromCharacter;

    [AliveOrNull]
    public DynamicTrackMovementHandler MovementHandler => m_MovementHandler;

    public override void Initialize()
    {
        if (HasInitialized)
        {
            return;
        }
        m_MovementFromCharacter = !Alive(m_MovementHandler);
        base.Initialize();
        if (Alive(VirtualCamera) && Alive(m_VirtualCameraParent))
        {
            VirtualCamera.Transform.SetParent(m_VirtualCameraParent, keepWorldPose: true);
        }
        SetEnabled(false);
    }

    public override void SetEnabled(bool newValue)
    {
        base.SetEnabled(newValue);
        if (Alive(VirtualCamera))
        {
            VirtualCamera.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            VirtualCamera.Transform.LocalScale = Vector3.One;
            VirtualCamera.IsCut = true;
        }
        if (newValue && !Alive(m_MovementHandler))
        {
            m_MovementHandler = Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<DynamicTrackMovementController>()?.MovementHandler;
        }
        else if (!newValue && m_MovementFromCharacter)
        {
            m_MovementHandler = null;
        }
        LeanWithVehicle(newValue);
        if (Locator.Get<SandboxCameraService>() is { } cameras)
        {
            cameras.ApplyScreenOffset = !newValue;
        }
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsEnabled || !Alive(m_MovementHandler) || !Alive(m_MovementHandler.Vehicle))
        {
            return;
        }
        var vehicle = m_MovementHandler.Vehicle;
        var ahead = vehicle.GetAheadPosition(MathF.Max(m_LookAheadTime * m_MovementHandler.CurrentVelocity, MIN_LOOK_AHEAD_DISTANCE));
        if (!ahead.IsNoPoint)
        {
            Place(m_TrackLookAt, ahead);
        }
        Place(m_TrackFollow, vehicle.Transform.Position);
        LeanWithVehicle(true);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_MovementFromCharacter)
        {
            m_MovementHandler = null;
        }
    }

    // Up is where the vehicle says, so that the picture leans into bends.
    private void LeanWithVehicle(bool leans)
    {
        if (Alive(VirtualCamera))
        {
            VirtualCamera.WorldUp = leans && Alive(m_MovementHandler) && Alive(m_MovementHandler.Vehicle) ? m_MovementHandler.Vehicle.Transform.Up : Vector3.Up;
        }
    }

    private void Place(Transform moved, Vector3 position)
    {
        var local = Alive(moved.Parent) ? moved.Parent.ToLocal(position) : position;
        moved.LocalPosition = m_ScrapHorizontalMovement ? new Vector3(0, local.Y, local.Z) : local;
    }
}
