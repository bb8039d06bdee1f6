using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.StateMachines;
using ZARQ.Zones;

namespace ZARQ.Racing;

/// <summary>Chooses among the cameras of a race. Each begins where the one before it has come to.</summary>
public class RacingCameraContext : MachineContext
{
    /// <summary>The field of view of a racer that stands, and of one at full speed. In degrees.</summary>
    [Authored]
    private MinMaxFloat m_SpeedBasedFOV;

    private RacingCameraController m_RacingCameraController;
    private bool m_IsActive;

    /// <summary>The current camera stays, whatever happens.</summary>
    private bool m_StateLocked;

    public MinMaxFloat SpeedBasedFOV => m_SpeedBasedFOV;

    [AliveOrNull]
    public RacingCameraController RacingCameraController => m_RacingCameraController;

    /// <summary>The racer that the cameras show.</summary>
    [AliveOrNull]
    public CharacterRaceController Vehicle => RacingCameraController?.CurrentVehicleRaceController;

    public override void Initialize(Dictionary<string, object> initializationParameters)
    {
        m_RacingCameraController = initializationParameters?.GetValueOrDefault(RacingCameraController.INIT_VALUE_CONTROLLER) as RacingCameraController;
        base.Initialize(initializationParameters);
    }

    public override void Dispose()
    {
        base.Dispose();
        m_RacingCameraController = null;
    }

    public override void UpdateContext(float deltaTime)
    {
        if (m_IsActive)
        {
            base.UpdateContext(deltaTime);
        }
    }

    public override void LateUpdateContext(float deltaTime)
    {
        if (m_IsActive)
        {
            base.LateUpdateContext(deltaTime);
        }
    }

    public void SetContextActive(bool isActive)
    {
        if (isActive)
        {
            foreach (var state in m_States)
            {
                if (state is RacingCameraState camera && Alive(camera))
                {
                    camera.SetupCharacterAnchors();
                }
            }
            SetState(eRacingCameraMode.NORMAL_RACING);
        }
        m_IsActive = isActive;
    }

    public override void SetState(MachineState state)
    {
        if (m_StateLocked)
        {
            return;
        }
        var before = CameraOf(CurrentMachineState);
        HandOver(before, CameraOf(state));
        if (Alive(before))
        {
            before.Priority = 0;
        }
        base.SetState(state);
    }

    [AliveOrNull]
    private static VirtualCamera CameraOf(MachineState state) => state is RacingCameraState camera && Alive(camera) ? camera.VirtualCamera : null;

    private void HandOver(VirtualCamera before, VirtualCamera next)
    {
        if (Alive(next) && Alive(before))
        {
            next.Transform.SetPose(before.Transform.Position, before.Transform.Rotation);
        }
        if (RacingCameraController is { } zone)
        {
            zone.VirtualCamera = next;
            if (Alive(next))
            {
                next.Priority = zone.OverridePriority;
            }
        }
    }
}
