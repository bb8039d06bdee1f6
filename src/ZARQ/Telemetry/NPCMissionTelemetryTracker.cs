using System;
using System.Collections.Generic;
using System.Globalization;
using Roded.Analytics;
using Roded.Flow;
using ZARQ.Characters;
using ZARQ.Entity;
using ZARQ.Flow;
using ZARQ.Ftux;
using ZARQ.NPC;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;
using static ZARQ.Telemetry.TelemetryCustomUserPropertiesHandler;

namespace ZARQ.Telemetry;

/// <summary>Reports the residents' missions: the pup that has accepted one, and how it ended.</summary>
public sealed class NPCMissionTelemetryTracker : TelemetryTracker
{
    private const string ENTRY_POINT_MAP = "map";
    private const string ENTRY_POINT_SANDBOX = "sandbox";
    private const string TOTAL_MISSION_STARTED_SAVE_KEY = "TotalNPCMissionStarted";
    private const string TOTAL_MISSION_COMPLETED_SAVE_KEY = "TotalNPCMissionCompleted";

    private int m_TotalNPCMissionGenerated;
    private int m_TotalNPCMissionStarted;
    private int m_TotalMissionCompleted;
    private int m_MissionCompletedThisSession;
    private int m_TreatCollectedDuringMission;
    private float m_MissionDurationCounter;
    private bool m_DidComeFromWorldMap;

    public static void ClearHeroNonCumulativeUserProperties() => Clear(eCustomUserProperties.TOTAL_NB_HERO_CHARACTER_MISSIONS);

    public static void ClearRewardNonCumulativeUserProperties() => Clear(eCustomUserProperties.TOTAL_NB_REWARD_CHARACTER_MISSIONS);

    public static void ClearLocationNonCumulativeUserProperties() => Clear(eCustomUserProperties.TOTAL_NB_LOCATION_CHARACTER_MISSIONS);

    public override void Initialize()
    {
        base.Initialize();
        m_TotalNPCMissionStarted = TelemetryMemory.Load(TOTAL_MISSION_STARTED_SAVE_KEY, 0);
        m_TotalMissionCompleted = TelemetryMemory.Load(TOTAL_MISSION_COMPLETED_SAVE_KEY, 0);
        Hear<NPCMissionGameEvent>(OnNPCMissionEventReceived);
        Hear<TreatCollectedGameEvent>(OnTreatCollected);
    }

    public override void UpdateTracker(float deltaTime) => m_MissionDurationCounter += deltaTime;

    private static void Clear(eCustomUserProperties count)
    {
        SetPropertyValue(count, 0, CharacterName.NONE);
        SetPropertyValue(eCustomUserProperties.DETAIL_CHARACTER_MISSIONS, "", CharacterName.NONE);
    }

    // Kestan gives one treat in the tutorial.
    private static int GetTreatsRewarded(eNPCType giver, CharacterProgressionService progression)
        => giver == eNPCType.Kestan && Lessons.IsInProgress ? 1 : progression.NPCMissionPayoffTreatCount();

    private static CharacterName FindPup(CharacterService pups) => pups.CurrentCharacter?.CharacterName ?? CharacterName.NONE;

    private void OnTreatCollected(TreatCollectedGameEvent treat) => m_TreatCollectedDuringMission += treat.IsCollected ? 1 : 0;

    private void OnNPCMissionEventReceived(NPCMissionGameEvent mission)
    {
        switch (mission.GameEventType)
        {
            case NPCMissionGameEvent.eGameEventType.MISSION_GENERATED_BY_MISSION_SERVICE:
                TrySendMissionGeneratedEvent(mission);
                break;
            case NPCMissionGameEvent.eGameEventType.AUTO_START_CURRENT_MISSION:
                m_DidComeFromWorldMap = FlowManager.Existing?.LastActiveViewKey == FlowConstants.FlowScenes.WORLD_MAP;
                break;
            case NPCMissionGameEvent.eGameEventType.MISSION_ACTIVATED:
                (m_MissionDurationCounter, m_TreatCollectedDuringMission) = (0, 0);
                TrySendMissionStartedEvent(mission);
                break;
            case NPCMissionGameEvent.eGameEventType.MISSION_COMPLETED:
                UpdateUserPropertiesOnMissionCompleted(mission);
                TrySendMissionCompletedGameEvent(mission, isCompleted: true);
                break;
            case NPCMissionGameEvent.eGameEventType.MISSION_CANCELLED:
                TrySendMissionCompletedGameEvent(mission, isCompleted: false);
                break;
        }
    }

    private void TrySendMissionGeneratedEvent(NPCMissionGameEvent mission)
    {
        if (Locator.Get<LocationService>() is not { } places || Locator.Get<SandboxAreaService>() is not { } areas)
        {
            return;
        }
        m_TotalNPCMissionGenerated++;
        var home = places.GetNPCEntityData(mission.NPCType, eNPCMissionGoalType.NONE, NPCMissionEntity.eDataType.DEFAULT, Location.None);
        global::Telemetry.ActivateCharacterMission(
            character_name: mission.NPCType.ToString(),
            character_mission_detail: mission.MissionGoalType.ToString(),
            nb_total_started: Text(m_TotalNPCMissionGenerated),
            detail_location_character: (home is null ? Location.None : areas.GetLocation(home.WorldPosition)).ToString(),
            nb_total_current_activated: Text(mission.Parameters.GetValueOrDefault(NPCMissionGameEvent.ParameterKeys.MISSION_COUNT) as int? ?? 0));
    }

    private void TrySendMissionStartedEvent(NPCMissionGameEvent mission)
    {
        if (Locator.Get<CharacterService>() is not { } pups || Locator.Get<SandboxAreaService>() is not { } areas)
        {
            return;
        }
        m_TotalNPCMissionStarted = Math.Max(0, m_TotalNPCMissionStarted + 1);
        TelemetryMemory.Save(TOTAL_MISSION_STARTED_SAVE_KEY, m_TotalNPCMissionStarted);
        mission.Parameters.TryGetValue(NPCMissionGameEvent.ParameterKeys.MISSION_IDLE_DURATION, out var idle);
        global::Telemetry.StartCharacterMission(
            entry_point: m_DidComeFromWorldMap ? ENTRY_POINT_MAP : ENTRY_POINT_SANDBOX,
            character_name: Lower(mission.NPCType),
            rescue_name: Lower(mission.MissionGoalType),
            hero_name: Lower(FindPup(pups)),
            nb_total_started: Text(m_TotalNPCMissionStarted),
            location_character: Lower(areas.CurrentLocation),
            duration_character_mission_idle: Convert.ToString(idle ?? 0, CultureInfo.InvariantCulture).ToLowerInvariant());
        m_DidComeFromWorldMap = false;
    }

    private static void UpdateUserPropertiesOnMissionCompleted(NPCMissionGameEvent mission)
    {
        IncrementProperty(eCustomUserProperties.TOTAL_NPC_MISSIONS_COMPLETED, 1, CharacterName.NONE);
        var details = Append(GetStringPropertyValue(eCustomUserProperties.DETAIL_CHARACTER_MISSIONS), $"{mission.NPCType}_{mission.MissionGoalType}");
        SetPropertyValue(eCustomUserProperties.DETAIL_CHARACTER_MISSIONS, details, CharacterName.NONE);
        if (Locator.Get<CharacterService>() is { } pups)
        {
            IncrementProperty(eCustomUserProperties.TOTAL_NPC_MISSIONS_COMPLETED_CHARACTERNAME, 1, FindPup(pups));
        }
    }

    private void TrySendMissionCompletedGameEvent(NPCMissionGameEvent mission, bool isCompleted)
    {
        if (Locator.Get<CharacterService>() is { } pups && Locator.Get<SandboxAreaService>() is { } areas && Locator.Get<CharacterProgressionService>() is { } progression)
        {
            if (isCompleted)
            {
                m_TotalMissionCompleted++;
                m_MissionCompletedThisSession++;
                TelemetryMemory.Save(TOTAL_MISSION_COMPLETED_SAVE_KEY, m_TotalMissionCompleted);
                IncrementProperty(eCustomUserProperties.TOTAL_NB_REWARD_CHARACTER_MISSIONS, 1, CharacterName.NONE);
                IncrementProperty(eCustomUserProperties.TOTAL_NB_HERO_CHARACTER_MISSIONS, 1, CharacterName.NONE);
                IncrementProperty(eCustomUserProperties.TOTAL_NB_LOCATION_CHARACTER_MISSIONS, 1, CharacterName.NONE);
            }
            global::Telemetry.CompleteCharacterMission(
                character_name: Lower(mission.NPCType),
                rescue_name: Lower(mission.MissionGoalType),
                hero_name: Lower(FindPup(pups)),
                character_mission_completed: isCompleted.ToString(),
                nb_Total_mission_completed: Whole(m_TotalMissionCompleted),
                session_mission_completed: Whole(m_MissionCompletedThisSession),
                duration_CharacterMission: Whole(m_MissionDurationCounter),
                nb_total_Treats_collected: Whole(m_TreatCollectedDuringMission),
                nb_total_treats_won: Text(isCompleted ? GetTreatsRewarded(mission.NPCType, progression) : 0),
                location_character_complete: Lower(areas.CurrentLocation));
        }
        (m_MissionDurationCounter, m_TreatCollectedDuringMission) = (0, 0);
    }
}
