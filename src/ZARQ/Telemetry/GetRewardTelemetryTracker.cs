using System;
using Engine;
using Roded.Analytics;
using Roded.QXV.Debugging;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;
using static ZARQ.Telemetry.TelemetryCustomUserPropertiesHandler;
using eActivityType = ZARQ.WorldObjects.WorldObjectData.eActivityType;

namespace ZARQ.Telemetry;

/// <summary>
/// Reports each prize: the activity that has brought it, the time that it took and the source of its treats. The
/// progression service sets which prize it is.
/// </summary>
public sealed class GetRewardTelemetryTracker : TelemetryTracker
{
    public const string DURATION_SAVE_KEY = "GetRewardDurationInt";
    public const string HAS_WORLD_RESET_KEY = "GetRewardWorldReset";
    public const string SUPER_TREAT_PREFIX = "super_treat_";

    private const string Exploration = "exploration";

    private CharacterName m_RewardRelatedCharacter;
    private int m_PrizeIndex;
    private string m_RewardName = "";
    private eActivityType m_RewardType;
    private bool m_PayoffBegin;
    private string m_LastNPCVictoryReason = "";
    private string m_LastHeroVictory = "";
    private TreatsTelemetryTracker m_TreatsTracker;
    private bool m_HasWorldReset;

    /// <summary>Seconds since the last prize.</summary>
    private double m_DurationOfCurrentRewardCycle;

    public CharacterName RewardRelatedCharacter
    {
        get => m_RewardRelatedCharacter;
        set => m_RewardRelatedCharacter = value;
    }

    /// <summary>The position of the prize in the pup's list.</summary>
    public int RewardPosition
    {
        get => m_PrizeIndex;
        set => m_PrizeIndex = value;
    }

    public string RewardName
    {
        get => m_RewardName;
        set => m_RewardName = value;
    }

    /// <summary>NONE for a super treat.</summary>
    public eActivityType RewardType
    {
        get => m_RewardType;
        set => m_RewardType = value;
    }

    public int RewardTreatRequirement { get; set; }

    public bool PayoffBegin
    {
        get => m_PayoffBegin;
        set => m_PayoffBegin = value;
    }

    public override void Initialize()
    {
        base.Initialize();
        m_TreatsTracker = HoundSquadTelemetryService.Find<TreatsTelemetryTracker>();
        m_DurationOfCurrentRewardCycle = TelemetryMemory.Load(DURATION_SAVE_KEY, 0);
        m_HasWorldReset = TelemetryMemory.Load(HAS_WORLD_RESET_KEY, false);
        Hear<GiftGameEvent>(OnGift);
        Hear<WorldResetGameEvent>(OnWorldReset);
        Hear<NPCMissionGameEvent>(OnNPCMissionEventReceived);
        Hear<HeroMissionCompletedGameEvent>(OnMissionCompleted);
    }

    public override void UpdateTracker(float deltaTime) => m_DurationOfCurrentRewardCycle += deltaTime;

    public override void ProcessApplicationQuit() => TelemetryMemory.Save(DURATION_SAVE_KEY, (int)m_DurationOfCurrentRewardCycle);

    /// <summary>The gift is open and everybody has seen it.</summary>
    public void TriggerEvent()
    {
        if (m_TreatsTracker is null || Locator.Get<CharacterProgressionService>() is not { } progression)
        {
            return;
        }
        var current = Locator.Get<CharacterService>()?.CurrentCharacter?.CharacterName ?? CharacterName.NONE;
        var pup = RewardRelatedCharacter;
        if (pup == CharacterName.NONE)
        {
            pup = current;
            if (BuildInfo.IsDevelopmentBuild)
            {
                EngineLog.Error("[GetRewardTelemetryTracker] RewardRelatedCharacter is NONE, this should not happen. Defaulting to CurrentCharacter");
            }
        }
        var place = GameConstants.RewardTelemetryLocation.TryGetValue(pup, out var location) && location.Length > 0 ? location : null;
        var (reason, detail) = FindReason();
        var isLinear = progression.IsCharacterPartOfLinearRewards(pup, out _);
        var superTreat = SUPER_TREAT_PREFIX + (place ?? Locator.Get<SandboxAreaService>()?.CurrentWorldType?.Value ?? World.NONE.Value);
        var isItem = RewardType != eActivityType.NONE;
        var earned = m_TreatsTracker.GetTreatsEarnedTowardsNextReward(isLinear);
        global::Telemetry.GetReward(
            world: place ?? GameConstants.GetWorld(pup).Value,
            reason: reason,
            reason_detail: detail,
            reward_hero: HoundSquadTelemetryService.TryGetCombinedCharacterName(pup),
            reward_hero_play: (current == CharacterName.NONE ? pup : current).ToString(),
            reward_position: isItem ? Text(RewardPosition) : superTreat,
            reward_name: isItem ? RewardName : superTreat,
            reward_type: isItem ? RewardType.ToString() : superTreat,
            reward_interrupt_activity: "",
            nb_total_treats_to_reward: Text(RewardTreatRequirement),
            nb_total_treats_earned_GEO: Text(Math.Max(0, RewardTreatRequirement - earned)),
            nb_total_treats_earned_WO: Text(earned),
            nb_total_treats_available: Text(m_TreatsTracker.GetTreatsNbAvailable()),
            percent_collected_available: Text(Math.Clamp((int)MathF.Ceiling(m_TreatsTracker.GetTreatCollectedRatio() * 100), 0, 100)),
            world_reset: m_HasWorldReset.ToString(),
            duration: Text((int)m_DurationOfCurrentRewardCycle));
        SetPropertyValue(eCustomUserProperties.TOTAL_NB_TREATS_PREVIOUS, RewardTreatRequirement, CharacterName.NONE);
        m_TreatsTracker.ProcessNonPurchaseRewardUnlockCompleted(isLinear, progression.CurrentRewardWorldType);
        ResetData();
        HoundSquadTelemetryService.Find<SandboxActivitiesTracker>()?.ResetSandboxActivityProperties(SandboxActivitiesTracker.eResetEvent.REWARD);
        HeroMissionTelemetryTracker.ClearRewardNonCumulativeUserProperties();
        NPCMissionTelemetryTracker.ClearRewardNonCumulativeUserProperties();
    }

    // The activity that has paid the last treat counts as the reason for the prize.
    private (string Reason, string Detail) FindReason() => m_TreatsTracker.LastTreatRewardType switch
    {
        eRewardValueType.SERIALIZED => (m_TreatsTracker.LastTreatEmittingObjecteActivityType, m_TreatsTracker.LastTreatEmittingObjectTelemetryName),
        eRewardValueType.NPC_MISSION => (nameof(eRewardValueType.NPC_MISSION), m_LastNPCVictoryReason),
        eRewardValueType.HERO_MISSION => (nameof(eRewardValueType.HERO_MISSION), m_LastHeroVictory),
        eRewardValueType.NONE => (Exploration, Exploration),
        var type => (type.ToString(), m_TreatsTracker.LastTreatEmittingObjectTelemetryName),
    };

    private void ResetData()
    {
        (m_HasWorldReset, PayoffBegin, m_DurationOfCurrentRewardCycle) = (false, false, 0);
        TelemetryMemory.Remove(DURATION_SAVE_KEY);
        TelemetryMemory.Save(HAS_WORLD_RESET_KEY, false);
        (RewardType, RewardTreatRequirement, RewardPosition, RewardRelatedCharacter) = (eActivityType.NONE, 0, 0, CharacterName.NONE);
    }

    private void OnGift(GiftGameEvent gift)
    {
        (RewardRelatedCharacter, RewardPosition, RewardTreatRequirement) = (gift.Pup ?? RewardRelatedCharacter, gift.Position ?? RewardPosition, gift.TreatRequirement ?? RewardTreatRequirement);
        (RewardName, RewardType, PayoffBegin) = (gift.Name ?? RewardName, gift.Type ?? RewardType, gift.Begins || PayoffBegin);
        if (gift.IsOver)
        {
            TriggerEvent();
        }
    }

    private void OnWorldReset(WorldResetGameEvent reset)
    {
        m_HasWorldReset = true;
        TelemetryMemory.Save(HAS_WORLD_RESET_KEY, true);
    }

    private void OnNPCMissionEventReceived(NPCMissionGameEvent mission)
    {
        if (mission.GameEventType == NPCMissionGameEvent.eGameEventType.MISSION_COMPLETED)
        {
            m_LastNPCVictoryReason = $"{mission.NPCType}_{mission.MissionGoalType}";
        }
    }

    private void OnMissionCompleted(HeroMissionCompletedGameEvent mission) => m_LastHeroVictory = mission.MissionCompletedDetails;
}
