using Engine;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Racing;
using ZARQ.Services;

namespace ZARQ.Zones;

/// <summary>The cameras of a race; its context chooses among them and makes the chosen one this zone's.</summary>
public sealed class RacingCameraController : CameraZone
{
    public const string INIT_VALUE_CONTROLLER = "CONTROLLER";

    [Authored]
    private RacingCameraContext m_RacingCameraContext;

    private CharacterRaceController m_CurrentVehicleRaceController;

    /// <summary>The vehicle of the pup that races.</summary>
    [AliveOrNull]
    public CharacterRaceController CurrentVehicleRaceController => m_CurrentVehicleRaceController;

    public override void Initialize()
    {
        if (HasInitialized)
        {
            return;
        }
        base.Initialize();
        m_RacingCameraContext.Initialize(new() { [INIT_VALUE_CONTROLLER] = this });
        SetEnabled(false);
    }

    public override void SetEnabled(bool newValue)
    {
        base.SetEnabled(newValue);
        m_CurrentVehicleRaceController = newValue ? Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<CharacterRaceController>() : null;
        LeanWithVehicle();
        if (Locator.Get<SandboxCameraService>() is { } cameras)
        {
            cameras.ApplyScreenOffset = !newValue;
        }
        m_RacingCameraContext.SetContextActive(newValue);
        if (!newValue)
        {
            m_RacingCameraContext.SetState(eRacingCameraMode.NONE);
        }
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsEnabled)
        {
            return;
        }
        m_RacingCameraContext.UpdateContext(Clock.Delta);
        var isBoosting = Alive(m_CurrentVehicleRaceController) && m_CurrentVehicleRaceController.CurrentStateID == eTrackMovementStateID.BOOST;
        m_RacingCameraContext.SetState(isBoosting ? eRacingCameraMode.SPEED_BOOST : eRacingCameraMode.NORMAL_RACING);
        LeanWithVehicle();
    }

    private void LeanWithVehicle()
    {
        if (Alive(VirtualCamera))
        {
            VirtualCamera.WorldUp = Alive(m_CurrentVehicleRaceController) && Alive(m_CurrentVehicleRaceController.Vehicle)
                ? m_CurrentVehicleRaceController.Vehicle.Transform.Up : Vector3.Up;
        }
    }
}
