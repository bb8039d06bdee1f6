/*
 * Adds an authored racing context to a camera zone, whose enabling, priority and camera check it
 * inherits unchanged.
 */
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Racing;

namespace ZARQ.Zones;

/// <summary>The cameras of a race.</summary>
public class RacingCameraController : CameraZone
{
    public const string INIT_VALUE_CONTROLLER = "CONTROLLER";

    [Authored]
    protected RacingCameraContext m_RacingCameraContext;

    [AliveOrNull]
    public CharacterRaceController CurrentVehicleRaceController => null;
}
