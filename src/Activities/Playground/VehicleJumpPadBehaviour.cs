using Engine.Motion;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>A ramp: a pup that drives over it flies, further after a boost, and drives on as fast as before.</summary>
public sealed class VehicleJumpPadBehaviour : VehicleFollowAnchorBehaviour
{
    private const float NormalSpeed = 0.8f;
    private const string MotoJump = "ZARQ_MotoTP_RampJump";

    [Authored, Needed]
    private TimelineAsset m_NormalTimeline;

    [Authored, Needed]
    private TimelineAsset m_BoostTimeline;

    /// <summary>The sounds of some pups. The others only have that of their engine.</summary>
    [Authored]
    private CharacterNameToStringDictionary m_CharacterJumpRampSFX = new()
    {
        [CharacterName.DORVO] = "ZARQ_Car_RampJumpDorvo",
        [CharacterName.TAMBLO] = "ZARQ_Car_RampJumpTamb",
        [CharacterName.DINO_TAMBLO] = "ZARQ_Car_RampJumpTamb",
        [CharacterName.GRUMO] = "ZARQ_Car_RampJumpGrumo",
        [CharacterName.DINO_GRUMO] = "ZARQ_Car_RampJumpGrumo",
        [CharacterName.NIVKA] = "ZARQ_Car_RampJumpNivka",
        [CharacterName.PELKO] = "ZARQ_Car_RampJumpPelko",
        [CharacterName.BRINDO] = "ZARQ_Car_RampJumpBrindo",
        [CharacterName.DINO_BRINDO] = "ZARQ_Car_RampJumpBrindo",
        [CharacterName.DINO_PELKO] = "ZARQ_Car_RampJumpDinoPelko",
        [CharacterName.DINO_SAURIN] = "ZARQ_Car_RampJumpSaurin",
        [CharacterName.DINO_DORVO] = "ZARQ_Car_RampJumpDorvo_Dino",
        [CharacterName.MOTO_DORVO] = MotoJump,
        [CharacterName.MOTO_LIRRA] = MotoJump,
        [CharacterName.MOTO_GRUMO] = MotoJump,
        [CharacterName.MOTO_BRINDO] = MotoJump,
        [CharacterName.MOTO_PELKO] = MotoJump,
        [CharacterName.MOTO_TAMBLO] = MotoJump,
        [CharacterName.MOTO_FERROX] = "ZARQ_MotoTP_VQRampJump",
    };

    private float m_PreSpeed;
    private bool m_IsInBoost;

    [AliveOrNull]
    private VehicleSFXController Engine => Ride.Rider?.GetCharacterController<VehicleSFXController>();

    public override void TriggerBehavior()
    {
        if (Pup is { } character)
        {
            m_IsInBoost = character.CurrentStateID == eCharacterStateID.BOOST;
            m_PreSpeed = character.GetCharacterController<NavigationController>()?.Velocity.Length ?? 0;
        }
        base.TriggerBehavior();
    }

    // The methods below are called by timelines.

    public void PlayJumpRampSFX()
    {
        if (Ride.Rider is { } rider && m_CharacterJumpRampSFX.TryGetValue(rider.CharacterName, out var sound))
        {
            Engine?.StopAllSFX(fadeOut: true);
            SFX.Play(sound);
        }
    }

    public void TriggerRampEndFX()
    {
        TriggerSmokeLandingVFX();
        SFX.Play("ZARQ_Car_RampJumpLanding");
        Engine?.Play();
    }

    protected override void MoveVehicleToAnchor(Character character)
    {
        m_Timeline.Asset = m_IsInBoost ? m_BoostTimeline : m_NormalTimeline;
        base.MoveVehicleToAnchor(character);
    }

    protected override void DoTimeline()
    {
        base.DoTimeline();
        m_Timeline.Speed = m_IsInBoost ? 1 : NormalSpeed;
    }

    protected override void OnTimelineStopped(TimelinePlayer timeline)
    {
        Ride.EndAtSpeed(m_PreSpeed);
        base.OnTimelineStopped(timeline);
    }
}
