using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.StateMachines;

namespace ZARQ.Racing;

/// <summary>One camera of a race: it follows the racer, looks ahead along the track and sees less beside it the faster that goes.</summary>
public class RacingCameraState : MachineState
{
    private const float FOV_MULTIPLIER_DEFAULT_VALUE = 1;
    private const float LOOK_AHEAD_MULTIPLIER_DEFAULT_VALUE = 1;

    // In degrees.
    private const float FOV_AT_MAX_SPEED = 60;
    private const float FOV_AT_MIN_SPEED = 80;

    /// <summary>In metres.</summary>
    protected const float MIN_LOOK_AHEAD_DISTANCE = 5;

    [Authored, TypeSafeEnum(typeof(eRacingCameraMode))]
    private string m_RacingCameraMode = eRacingCameraMode.NONE;

    [Authored]
    private VirtualCamera m_VirtualCamera;

    /// <summary>This camera has a field of view of its own; otherwise that of the context counts.</summary>
    [Authored]
    private bool m_OverrideFOV;

    [Authored]
    private MinMaxFloat m_SpeedBasedFOV = new(FOV_AT_MIN_SPEED, FOV_AT_MAX_SPEED);

    /// <summary>Moves with the racer; the camera looks at it.</summary>
    [Authored]
    private Transform m_VehicleLookAt;

    /// <summary>Runs ahead of the racer.</summary>
    [Authored]
    private Transform m_TrackPathLookAt;

    /// <summary>In metres a second: at this speed the field of view is widest.</summary>
    [Authored]
    private float m_MaxVehicleVelocity;

    [Authored]
    protected float m_FOVMultiplier = FOV_MULTIPLIER_DEFAULT_VALUE;

    [Authored]
    protected float m_LookAheadMultiplier = LOOK_AHEAD_MULTIPLIER_DEFAULT_VALUE;

    private Transform m_VehicleLookAtTarget;

    [AliveOrNull]
    public VirtualCamera VirtualCamera => IfAlive(m_VirtualCamera);

    /// <summary>In metres.</summary>
    protected virtual float LookAheadDistance => m_LookAheadMultiplier * MIN_LOOK_AHEAD_DISTANCE;

    protected virtual bool IsStateActive => Alive(m_MachineContext) && ReferenceEquals(m_MachineContext.CurrentState, this);

    protected RacingCameraContext Cameras => (RacingCameraContext)m_MachineContext;

    [AliveOrNull]
    protected CharacterRaceController PlayerVehicle => IfAlive(Cameras)?.Vehicle;

    protected float CurrentVehicleVelocity => PlayerVehicle?.CurrentVelocity ?? 0;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        StateId = m_RacingCameraMode;
        if (Alive(m_VirtualCamera) && Locator.Get<SandboxCameraService>() is { } cameras)
        {
            m_VirtualCamera.Transform.SetParent(cameras.VirtualCamerasAnchor, keepWorldPose: true);
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        if (Alive(m_VirtualCamera))
        {
            Destroy(m_VirtualCamera.SceneObject);
        }
        m_VirtualCamera = null;
    }

    public override void OnBegin()
    {
        base.OnBegin();
        ResetMultipliers();
        AtEnd(ResetMultipliers);
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (Alive(m_VehicleLookAt) && Alive(m_VehicleLookAtTarget))
        {
            m_VehicleLookAt.SetPose(m_VehicleLookAtTarget.Position, m_VehicleLookAtTarget.Rotation);
        }
        SetTrackLookAhead();
        UpdateFOV();
    }

    public virtual void SetupCharacterAnchors()
    {
        if (Locator.Get<CharacterService>()?.CurrentCharacter is not { } pup)
        {
            return;
        }
        m_MaxVehicleVelocity = pup.GetCharacterController<CharacterRaceController>()?.CharacterRacingStats?.MaxBoostedVelocity ?? m_MaxVehicleVelocity;
        if (Alive(m_VirtualCamera))
        {
            m_VirtualCamera.Follow = pup.Transform;
        }
        if (Alive(m_VehicleLookAt))
        {
            IfAlive(m_VirtualCamera)?.LookAt = m_VehicleLookAt;
            m_VehicleLookAtTarget = pup.Transform;
        }
    }

    // The machine may be set up before this state, and needs its id.
    protected override void OnCreated()
    {
        base.OnCreated();
        StateId = m_RacingCameraMode;
    }

    protected virtual void ResetMultipliers() => (m_FOVMultiplier, m_LookAheadMultiplier) = (FOV_MULTIPLIER_DEFAULT_VALUE, LOOK_AHEAD_MULTIPLIER_DEFAULT_VALUE);

    protected virtual void SetTrackLookAhead()
    {
        if (Alive(m_TrackPathLookAt) && PlayerVehicle?.Vehicle is { } vehicle && vehicle.GetAheadPosition(LookAheadDistance) is { IsNoPoint: false } ahead)
        {
            m_TrackPathLookAt.Position = ahead;
        }
    }

    protected virtual void UpdateFOV()
    {
        if (Alive(m_VirtualCamera))
        {
            var speed = m_MaxVehicleVelocity > 0 ? Maths.Clamp01(MathF.Abs(CurrentVehicleVelocity) / m_MaxVehicleVelocity) : 0;
            m_VirtualCamera.FieldOfView = m_FOVMultiplier * (m_OverrideFOV ? m_SpeedBasedFOV : Cameras.SpeedBasedFOV).Lerp(speed);
        }
    }
}
