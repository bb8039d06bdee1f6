using Engine.Numbers;
using Engine.Objects;
using ZARQ.Racing;

namespace ZARQ.Characters;

/// <summary>Pitches the pup with ramps and drops of a track, as its piece says.</summary>
public class CharacterRacingOrientationOffsetController : BaseCharacterController
{
    [Authored]
    private Transform m_LocalTransform;

    private CharacterRaceController m_CharacterRaceController;

    public bool IsEnabled { get; set; }

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_CharacterRaceController = character.GetCharacterController<CharacterRaceController>();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_CharacterRaceController = null;
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (IsEnabled)
        {
            OrientVehicle();
        }
    }

    private void OrientVehicle()
    {
        if (Alive(m_CharacterRaceController) && Alive(m_LocalTransform))
        {
            m_LocalTransform.LocalEuler = m_CharacterRaceController is { IsRacingActive: true, Vehicle: ZARQVehicleBase vehicle } && TrackPathHelper.GetTrackPieceComponent(vehicle.CurrentTrackPath) is { } piece
                ? new Vector3(piece.GetVehicleRotationOnRatio(vehicle.RatioOnTrack, vehicle.IsMovingTowardEnd), 0, 0)
                : Vector3.Zero;
        }
    }
}
