using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Gameplay.Tracks;
using ZARQ.EditorTools;
using ZARQ.Progression;
using ZARQ.Racing;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>
/// Lets a pup ride on a track: against an opponent, or wherever a thing of the town takes it along. Opponents have one as well,
/// with another head and a level that slows them down.
/// </summary>
public class CharacterRaceController : BaseCharacterController, ISpeaker
{
    /// <summary>In metres: the sounds of stunts can't be heard from further away.</summary>
    private const float MAX_3D_RANGE = 10;

    /// <summary>The loss of speed, in metres a second for each second.</summary>
    private const float BRAKING = 9;

    private static readonly List<string> STUNT_SFX =
        ["ZARQ_MotoTP_StuntRevs_1", "ZARQ_MotoTP_StuntRevs_2", "ZARQ_MotoTP_StuntRevs_3", "ZARQ_MotoTP_StuntRevs_4", "ZARQ_MotoTP_StuntRevs_5", "ZARQ_MotoTP_StuntRevs_6"];

    private static readonly ZARQAudioManager.AudioSourceData s_StuntSound = new(maxDistance: MAX_3D_RANGE);

    [Authored]
    private List<ParticleEmitter> m_StuntParticles = [];

    /// <summary>Drives as fast as <see cref="m_TrackMovementContext"/> says.</summary>
    [Authored]
    private Player m_Player;

    [Authored]
    private ZARQVehicleBase m_VehicleBase;

    [Authored]
    private CharacterRacingStats m_RacingStats;

    [Authored]
    private AIDifficultyProgression m_AIDifficultyProgression;

    /// <summary>As an opponent it has the same level in each race.</summary>
    [Authored]
    private bool m_OverrideDifficulty;

    [Authored]
    private int m_ManualDifficulty;

    [Authored]
    private TrackMovementContext m_TrackMovementContext;

    private RaceInputHandler m_CurrentRaceInputHandler;
    private bool m_IsRacingActive;
    private WorldObject m_CurrentSandboxTrackWorldObject;
    private int m_AIDifficulty;

    public bool IsRacingActive => m_IsRacingActive;

    /// <summary>The player's own pup is in a race.</summary>
    public static bool IsPlayerRacing => Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<CharacterRaceController>() is { IsRacingActive: true };

    public virtual eTrackMovementStateID CurrentStateID => IfAlive(m_TrackMovementContext)?.CurrentState?.StateId ?? eTrackMovementStateID.NONE;

    [AliveOrNull]
    public virtual VehicleBase Vehicle => IfAlive(m_VehicleBase);

    /// <summary>In metres a second.</summary>
    public float CurrentVelocity => IfAlive(m_Player)?.CurrentVelocity ?? 0;

    /// <summary>1 is the fastest boost.</summary>
    public float NormalizedVelocity => CharacterRacingStats is { MaxBoostedVelocity: > 0 } stats ? CurrentVelocity / stats.MaxBoostedVelocity : 0;

    /// <summary>Null while it isn't on a track.</summary>
    public RaceInputHandler CurrentRaceInputHandler => m_CurrentRaceInputHandler;

    [AliveOrNull]
    public CharacterRacingStats CharacterRacingStats => IfAlive(m_RacingStats);

    /// <summary>The world object whose track the pup follows outside of races.</summary>
    [AliveOrNull]
    public WorldObject CurrentSandboxTrackWorldObject => IfAlive(m_CurrentSandboxTrackWorldObject);

    public float MaxVelocity => (CharacterRacingStats?.MaxVelocity ?? 0) * SpeedRatio;

    public float MaxBoostedVelocity => (CharacterRacingStats?.MaxBoostedVelocity ?? 0) * SpeedRatio;

    /// <summary>The pup's level as an opponent: the higher, the better it rides.</summary>
    public int AIDifficulty => m_AIDifficulty;

    /// <summary>In seconds.</summary>
    public float BoostCooldownDuration
        => (CharacterRacingStats?.BoostCooldownDuration ?? 0) + (IsOpponent ? IfAlive(m_AIDifficultyProgression)?.GetAIExtraBoostCooldownTime(m_AIDifficulty) ?? 0 : 0);

    private bool IsOpponent => m_Character is not { IsCurrentCharacter: true };

    private float SpeedRatio => IsOpponent ? GetAIMaxVelocityRatio() : 1;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        if (Alive(m_TrackMovementContext))
        {
            m_TrackMovementContext.Initialize(null);
            m_TrackMovementContext.Setup(m_Player, character);
        }
        GameEventDispatcher.AddEventHandler<RacingZoneEvent>(OnRacingZoneEvent);
    }

    public override void Dispose()
    {
        base.Dispose();
        DropInputHandler();
        // The context may have been destroyed with the pup, and still has to be disposed.
        if (m_TrackMovementContext is { } movement)
        {
            movement.Dispose();
        }
        m_IsRacingActive = false;
        GameEventDispatcher.RemoveEventHandler<RacingZoneEvent>(OnRacingZoneEvent);
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (m_IsRacingActive)
        {
            IfAlive(m_TrackMovementContext)?.UpdateContext(deltaTime);
            m_CurrentRaceInputHandler?.UpdateInputs(deltaTime);
        }
    }

    public void PrepareForRace()
    {
        if (!Alive(m_TrackMovementContext))
        {
            return;
        }
        DropInputHandler();
        m_CurrentRaceInputHandler = IsOpponent ? new AIRaceInputHandler() : new PlayerRaceInputHandler();
        m_CurrentRaceInputHandler.PrepareForRace(m_TrackMovementContext);
        m_TrackMovementContext.RuntimeRacingStats.Reset();
        // One that was taken off its track in a pause has its speed back.
        m_TrackMovementContext.ForceVelocity(0);
        m_IsRacingActive = true;
        if (IsOpponent)
        {
            SetAIDifficulty(m_OverrideDifficulty ? m_ManualDifficulty : Locator.Get<TrophyProgressionService>()?.GetAIDifficulty() ?? 0);
        }
    }

    /// <summary>From now on the pup follows the track, and taps are stunts.</summary>
    /// <param name="additionalVelocity">In metres a second, added to the usual speed at the start.</param>
    public void PrepareForSandboxTrackFollow(WorldObject sandboxWorldObject, float additionalVelocity)
    {
        if (!Alive(m_TrackMovementContext) || CharacterRacingStats is not { } stats)
        {
            return;
        }
        m_TrackMovementContext.ForceVelocity(stats.SandboxStartVelocityRatio * stats.AutopilotMinimumVelocity + additionalVelocity);
        m_TrackMovementContext.SetState(eTrackMovementStateID.AUTOPILOT);
        DropInputHandler();
        m_CurrentRaceInputHandler = new PlayerRaceInputHandler();
        m_CurrentRaceInputHandler.PrepareForSandboxFollow(m_TrackMovementContext);
        m_CurrentSandboxTrackWorldObject = sandboxWorldObject;
        m_IsRacingActive = true;
    }

    /// <param name="placementAnchor">The pup's place and direction at the start.</param>
    public void AttachToTrack(TrackPath trackPath, Transform placementAnchor)
    {
        m_Character.Transform.SetPose(placementAnchor.Position, placementAnchor.Rotation);
        m_Character.GetCharacterController<LocalTransformController>()?.ResetLocalRotation();
        if (Alive(m_VehicleBase))
        {
            m_VehicleBase.CurrentTrackPath = trackPath;
            m_VehicleBase.InitPosition(trackPath, m_Character.Transform.Position);
        }
    }

    public void DetachFromTrack()
    {
        if (Alive(m_VehicleBase))
        {
            m_VehicleBase.CurrentTrackPath = null;
            m_VehicleBase.ClearDestinationPathIds();
        }
    }

    public void OnRaceOver()
    {
        Stop();
        ResetVehicle();
        m_IsRacingActive = false;
    }

    public void OnSandboxTrackFollowOver()
    {
        ResetVehicle();
        DetachFromTrack();
        Stop();
        m_CurrentSandboxTrackWorldObject = null;
        m_IsRacingActive = false;
    }

    public void ResetVehicle()
    {
        if (Alive(m_TrackMovementContext))
        {
            m_TrackMovementContext.ForceVelocity(0);
            m_TrackMovementContext.SetAcceleration(0);
        }
        m_AIDifficulty = 0;
    }

    /// <param name="stateID">One of <see cref="eTrackMovementStateID"/>.</param>
    public void SetTrackMovementState(string stateID) => IfAlive(m_TrackMovementContext)?.SetState(stateID);

    /// <summary>Ends the current state, which chooses the next one itself.</summary>
    public void EndCurrentState() => IfAlive(m_TrackMovementContext)?.CurrentState?.OnEnd();

    /// <summary>For an opponent that waits for somebody: it slows down to this, in metres a second.</summary>
    public void HoldBack(float velocity, float deltaTime)
    {
        if (Alive(m_TrackMovementContext) && CurrentVelocity > velocity)
        {
            m_TrackMovementContext.ForceVelocity(Maths.MoveTowards(CurrentVelocity, velocity, BRAKING * deltaTime));
        }
    }

    /// <summary>For one that has lost touch: it speeds up to this.</summary>
    /// <inheritdoc cref="HoldBack"/>
    public void UrgeOn(float velocity, float deltaTime)
    {
        if (Alive(m_TrackMovementContext) && CurrentVelocity < velocity)
        {
            m_TrackMovementContext.ForceVelocity(Maths.MoveTowards(CurrentVelocity, velocity, BRAKING * deltaTime));
        }
    }

    public void SetAIDifficulty(int difficulty) => m_AIDifficulty = difficulty;

    public float GetAIRaceStartRatio() => IfAlive(m_AIDifficultyProgression)?.GetAIRaceStartBoostRatio(m_AIDifficulty) ?? 1;

    public float GetAITrickChanceRatio() => IfAlive(m_AIDifficultyProgression)?.GetAITrickChanceRatio(m_AIDifficulty) ?? 1;

    public float GetAIMaxVelocityRatio() => IfAlive(m_AIDifficultyProgression)?.GetAIMaxVelocityRatio(m_AIDifficulty) ?? 1;

    public void PlayStuntFX()
    {
        foreach (var particles in m_StuntParticles)
        {
            IfAlive(particles)?.Play();
        }
        if (!ZARQAudioManager.IsInstanceNull)
        {
            ZARQAudioManager.Instance.Play3DSFXAtPosition(m_Character.SceneObject, ZARQAudioManager.eSfxType.SFX, m_Character.Transform.Position, STUNT_SFX[SharedRandom.Range(0, STUNT_SFX.Count)], s_StuntSound);
        }
    }

    public void Pause() => IfAlive(m_TrackMovementContext)?.Pause();

    public void Resume() => IfAlive(m_TrackMovementContext)?.Resume();

    public List<VOData> GetVODataList()
    {
        var list = new List<VOData>();
        PlayerRaceInputHandler.UpdateVOList(list);
        return list;
    }

    private void Stop()
    {
        SetTrackMovementState(eTrackMovementStateID.STOP);
        DropInputHandler();
    }

    private void DropInputHandler()
    {
        m_CurrentRaceInputHandler?.Dispose();
        m_CurrentRaceInputHandler = null;
    }

    private void OnRacingZoneEvent(RacingZoneEvent zone)
    {
        if (zone.TriggeredCharacter == m_Character && zone.RaceZoneEvent == RacingZoneEvent.eRacingZoneEvent.ENTERED_TRICK)
        {
            m_CurrentRaceInputHandler?.OnTrickEntered();
        }
    }
}
