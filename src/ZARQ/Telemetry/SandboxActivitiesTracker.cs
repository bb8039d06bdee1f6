using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using Roded.Debugging;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using static ZARQ.Telemetry.TelemetryCustomUserPropertiesHandler;
using eActivityType = ZARQ.WorldObjects.WorldObjectData.eActivityType;

namespace ZARQ.Telemetry;

/// <summary>Times everything there is to do in the town, counts it, and tells how it ended.</summary>
public sealed class SandboxActivitiesTracker : TelemetryTracker
{
    // The keys of values that content and activities write into the data of their world object.
    public const string CACHED_CUSTOM_DATA_CREATIVE_STEPS_AVAILABLE = "nb_steps_available";
    public const string RUNTIME_CUSTOM_DATA_CREATIVE_STEPS_COMPLETED = "nb_steps_completed";
    public const string RUNTIME_CUSTOM_DATA_CREATIVE_FINAL_PLACEMENTS = "list_final_placements";
    public const string RUNTIME_CUSTOM_DATA_CREATIVE_CANCEL = "CREATIVE_ACTIVITY_CANCEL";
    public const string RUNTIME_CUSTOM_DATA_PERCENT_SCORE = "percent_score";
    public const string RUNTIME_CUSTOM_DATA_TREATS_EARNED = "treats_earned";
    public const string RUNTIME_CUSTOM_DATA_EXTRA_TREATS_EARNED = "extra_treats_earned";
    public const string RuntimeCustomDataTelemetryName = WorldObjectData.TELEMETRY_NAME_KEY;
    public const string CACHED_CUSTOM_DATA_STUNT_PIECE = "stunt_piece";
    public const string RUNTIME_CUSTOM_DATA_STUNT_PERFORMED = "stunt_performed";

    private const string StarsResult = "ActivityStarsResult";
    private const string WasBroken = "FIXABLE_WAS_BROKEN";

    private static readonly Dictionary<eActivityType, Counters> s_counters = new()
    {
        [eActivityType.SINGLE_TAP] = new(
            eCustomUserProperties.TOTAL_SINGLETAP, eCustomUserProperties.TOTAL_SINGLETAP_INTERACTIONS_CHARACTERNAME,
            eCustomUserProperties.TOTAL_NB_REWARD_SINGLE_TAP, eCustomUserProperties.TOTAL_NB_HERO_SINGLE_TAP,
            eCustomUserProperties.TOTAL_NB_LOCATION_SINGLE_TAP, eCustomUserProperties.DETAIL_SINGLE_TAP),
        [eActivityType.SINGLE_GOAL] = new(
            eCustomUserProperties.TOTAL_SINGLE_GOAL, eCustomUserProperties.TOTAL_SINGLE_GOAL_CHARACTERNAME,
            eCustomUserProperties.TOTAL_NB_REWARD_SINGLE_GOAL, eCustomUserProperties.TOTAL_NB_HERO_SINGLE_GOAL,
            eCustomUserProperties.TOTAL_NB_LOCATION_SINGLE_GOAL, eCustomUserProperties.DETAIL_SINGLE_GOAL),
        [eActivityType.MULTI_GOAL] = new(
            eCustomUserProperties.TOTAL_MULTI_GOAL_COMPLETED, eCustomUserProperties.TOTAL_MULTI_GOAL_CHARACTERNAME,
            eCustomUserProperties.TOTAL_NB_REWARD_MULTI_GOAL, eCustomUserProperties.TOTAL_NB_HERO_MULTI_GOAL,
            eCustomUserProperties.TOTAL_NB_LOCATION_MULTI_GOAL, eCustomUserProperties.DETAIL_MULTI_GOAL),
        [eActivityType.BRING_ITEM] = new(
            eCustomUserProperties.TOTAL_BRING_ITEM, eCustomUserProperties.TOTAL_BRING_ITEM_CHARACTERNAME,
            eCustomUserProperties.TOTAL_NB_REWARD_BRING_ITEM, eCustomUserProperties.TOTAL_NB_HERO_BRING_ITEM,
            eCustomUserProperties.TOTAL_NB_LOCATION_BRING_ITEM, eCustomUserProperties.DETAIL_BRING_ITEM),
        [eActivityType.CREATIVE] = new(
            eCustomUserProperties.TOTAL_CREATIVE_COMPLETED, eCustomUserProperties.TOTAL_CREATIVE_CHARACTERNAME,
            eCustomUserProperties.TOTAL_NB_REWARD_CREATIVE, eCustomUserProperties.TOTAL_NB_HERO_CREATIVE,
            eCustomUserProperties.TOTAL_NB_LOCATION_CREATIVE, eCustomUserProperties.DETAIL_CREATIVE),
        [eActivityType.HIGH_SCORE] = new(
            eCustomUserProperties.TOTAL_HIGH_SCORE_COMPLETED, eCustomUserProperties.TOTAL_HIGH_SCORE_CHARACTERNAME,
            eCustomUserProperties.TOTAL_NB_REWARD_HIGH_SCORE, eCustomUserProperties.TOTAL_NB_HERO_HIGH_SCORE,
            eCustomUserProperties.TOTAL_NB_LOCATION_HIGH_SCORE, eCustomUserProperties.DETAIL_HIGH_SCORE),
        [eActivityType.RACE] = new(eCustomUserProperties.TOTAL_RACE_COMPLETED),
        [eActivityType.MINION] = new(eCustomUserProperties.TOTAL_NB_MINIONS_ATTACK),
    };

    private readonly HashSet<WorldObjectData> m_CurrentActivityWODatas = new(ReferenceEqualityComparer.Instance);

    /// <summary>The event that resets a count.</summary>
    public enum eResetEvent
    {
        NONE = 0,
        REWARD = 1,
        HERO = 2,
        LOCATION = 3,
    }

    public override void UpdateTracker(float deltaTime)
    {
        // What has left with its area doesn't tell of its end.
        m_CurrentActivityWODatas.RemoveWhere(static data => !Alive(data));
        // Real seconds, however fast the game runs.
        var seconds = Clock.Scale > 0 ? deltaTime / Clock.Scale : Clock.UnscaledDelta;
        foreach (var data in m_CurrentActivityWODatas)
        {
            data.Duration += seconds;
        }
    }

    public override void SandboxStartGame()
    {
        GameEventDispatcher.AddEventHandler<SandboxActivityGameEvent>(OnSandboxActivityEventReceived);
        GameEventDispatcher.AddEventHandler<SandboxCollisionTelemetryGameEvent>(OnSandboxCollisionEventReceived);
    }

    public override void SandboxStopGame()
    {
        GameEventDispatcher.RemoveEventHandler<SandboxActivityGameEvent>(OnSandboxActivityEventReceived);
        GameEventDispatcher.RemoveEventHandler<SandboxCollisionTelemetryGameEvent>(OnSandboxCollisionEventReceived);
        m_CurrentActivityWODatas.Clear();
    }

    public void ResetSandboxActivityProperties(eResetEvent resetEvent)
    {
        foreach (var type in (eActivityType[])[eActivityType.SINGLE_TAP, eActivityType.SINGLE_GOAL, eActivityType.MULTI_GOAL, eActivityType.BRING_ITEM, eActivityType.CREATIVE, eActivityType.HIGH_SCORE])
        {
            var counters = s_counters[type];
            var count = resetEvent switch
            {
                eResetEvent.REWARD => counters.SinceReward,
                eResetEvent.HERO => counters.SinceHero,
                eResetEvent.LOCATION => counters.SinceLocation,
                _ => eCustomUserProperties.NONE,
            };
            SetPropertyValue(count, 0, CharacterName.NONE);
            SetPropertyValue(counters.Details, "", CharacterName.NONE);
        }
    }

    private void OnSandboxActivityEventReceived(SandboxActivityGameEvent activity)
    {
        var data = activity.WorldObjectData;
        if (!Alive(data) && BuildInfo.IsDevelopmentBuild)
        {
            EngineLog.Error("[SandboxActivityGameEvent] World Object Data is null");
        }
        if (!Alive(data) || data.ActivityType == eActivityType.NONE)
        {
            return;
        }
        switch (activity.Status)
        {
            case SandboxActivityGameEvent.eSandboxActivityStatus.STARTED:
                if (m_CurrentActivityWODatas.Add(data))
                {
                    data.Duration = 0;
                }
                break;
            case SandboxActivityGameEvent.eSandboxActivityStatus.ENDED:
                if (m_CurrentActivityWODatas.Remove(data) || activity.ForceEnd)
                {
                    IncrementSandboxActivityProperties(data);
                    SendCloseEvent(activity, data);
                }
                break;
        }
    }

    private static void IncrementSandboxActivityProperties(WorldObjectData data)
    {
        if (Locator.Get<CharacterService>() is not { } pups || !s_counters.TryGetValue(data.ActivityType, out var counters))
        {
            return;
        }
        IncrementProperty(counters.Total, 1, CharacterName.NONE);
        IncrementProperty(counters.PerPup, 1, pups.CurrentCharacter?.CharacterName ?? CharacterName.NONE);
        IncrementProperty(counters.SinceReward, 1, CharacterName.NONE);
        IncrementProperty(counters.SinceHero, 1, CharacterName.NONE);
        IncrementProperty(counters.SinceLocation, 1, CharacterName.NONE);
        SetPropertyValue(counters.Details, Append(GetStringPropertyValue(counters.Details), data.TelemetryName), CharacterName.NONE);
    }

    private static void SendCloseEvent(SandboxActivityGameEvent activity, WorldObjectData data)
    {
        if (Locator.Get<SandboxAreaService>() is not { } areas)
        {
            return;
        }
        var location = Lower(areas.CurrentLocation);
        if (data.ActivityType == eActivityType.MINION)
        {
            TrySendMinionAttackEvent(data, location);
        }
        else if (Locator.Get<CharacterService>() is { } pups)
        {
            var close = new Close(activity, data, location, Lower(pups.CurrentCharacter?.CharacterName ?? CharacterName.NONE));
            switch (data.ActivityType)
            {
                case eActivityType.SINGLE_TAP:
                    TrySendCloseSingleTapActEvent(close);
                    break;
                case eActivityType.SINGLE_GOAL:
                    TrySendCloseSingleGoalActivityEvent(close);
                    break;
                case eActivityType.MULTI_GOAL:
                    TrySendCloseMultiGoalActivityEvent(close);
                    break;
                case eActivityType.CREATIVE:
                    TrySendCloseCreativeActivityEvent(close);
                    break;
                case eActivityType.HIGH_SCORE:
                    TrySendCloseHighScoreEvent(close);
                    break;
                case eActivityType.RACE:
                    TrySendCloseRaceEvent(close, pups.CurrentCharacter is not null);
                    break;
                case eActivityType.FIXABLE:
                    TryCloseFixableActivityEvent(close);
                    break;
                case eActivityType.TRACK_PIECE:
                    TrySendCloseTrackPieceInteractionEvent(close);
                    break;
            }
        }
    }

    private static void TrySendCloseSingleTapActEvent(Close close)
    {
        var earned = close.IsLeft ? 0 : close.Data.GetActivityTreatRewardCount(checkActivityCompletion: false);
        var possible = earned;
        TryUpdateTreatCounts(close.Data, ref earned, ref possible);
        global::Telemetry.CloseSingleTapAct(close.Name, close.Duration, close.Location, close.Pup, treat_earned: Text(earned));
    }

    private static void TrySendCloseSingleGoalActivityEvent(Close close)
    {
        var (earned, possible) = GetTreats(close.Data);
        global::Telemetry.CloseSingleGoalActivity(
            single_goal_detail: close.Name,
            single_mechanic_detail: Lower(close.Data.MechanicDetail),
            single_complete: Flag(close.Data.CompletedActivity),
            single_complete_detail: Lower(close.Activity.CompleteDetail),
            single_goal_duration: close.Duration,
            location_single_goal: close.Location,
            nb_total_possible_treats: Text(possible),
            nb_total_won_treats: Text(earned),
            pop_up_enabled: Flag(close.Activity.PopupEnabled),
            main_character: close.Pup,
            entry_point: "sandbox");
    }

    private static void TrySendCloseMultiGoalActivityEvent(Close close)
    {
        var (earned, possible) = GetTreats(close.Data);
        global::Telemetry.CloseMultiGoalActivity(
            multi_goal_detail: close.Name,
            multi_mechanic_detail: Lower(close.Data.MechanicDetail),
            multi_complete: Flag(close.Data.CompletedActivity),
            multi_complete_detail: Lower(close.Activity.CompleteDetail),
            multi_duration: close.Duration,
            location_multi: close.Location,
            percent_score: close.Value(RUNTIME_CUSTOM_DATA_PERCENT_SCORE) ?? Text(close.Activity.PercentScore),
            nb_total_possible_treats: Text(possible),
            nb_total_won_treats: Text(earned),
            pop_up_enabled: Flag(close.Activity.PopupEnabled),
            main_character: close.Pup,
            entry_point: "sandbox");
    }

    private static void TrySendCloseCreativeActivityEvent(Close close)
    {
        var isLeft = !close.Data.CompletedActivity || close.Has(RUNTIME_CUSTOM_DATA_CREATIVE_CANCEL);
        global::Telemetry.CloseCreativeSteps(
            creative_detail: close.Name,
            creative_exit_reason: ExitReason(isLeft),
            creative_completed: Flag(close.Data.CompletedActivity),
            creative_duration: close.Duration,
            treats_earned: Text(GetTreats(close.Data).Earned),
            nb_steps_available: close.Value(CACHED_CUSTOM_DATA_CREATIVE_STEPS_AVAILABLE),
            nb_steps_completed: close.Value(RUNTIME_CUSTOM_DATA_CREATIVE_STEPS_COMPLETED),
            list_final_placements: close.Value(RUNTIME_CUSTOM_DATA_CREATIVE_FINAL_PLACEMENTS),
            location_creative: close.Location,
            main_character_creative: close.Pup);
        close.Forget(RUNTIME_CUSTOM_DATA_CREATIVE_CANCEL, RUNTIME_CUSTOM_DATA_CREATIVE_FINAL_PLACEMENTS, RUNTIME_CUSTOM_DATA_CREATIVE_STEPS_COMPLETED);
    }

    private static void TrySendCloseHighScoreEvent(Close close) => global::Telemetry.CloseHighScore(
        highscore_detail: close.Name,
        highscore_exit_reason: ExitReason(close.IsLeft),
        highscore_exit_score: close.Value(StarsResult) ?? "0",
        highscore_duration: close.Duration,
        treats_earned: close.IsLeft ? "0" : Text(close.Data.GetActivityTreatRewardCount(checkActivityCompletion: false)),
        location_high_score: close.Location,
        main_character_highscore: close.Pup);

    private static void TrySendCloseRaceEvent(Close close, bool hasPup)
    {
        var tracker = HoundSquadTelemetryService.Find<RaceTelemetryTracker>();
        if (tracker?.Data is not { } race || !hasPup || Locator.Get<TrophyProgressionService>() is null)
        {
            return;
        }
        var won = close.Value(RaceTelemetryTracker.RACE_WON_KEY) ?? "false";
        var opponent = close.Value(RaceTelemetryTracker.RACE_OPPONENT_KEY);
        var speed = close.Value(RaceTelemetryTracker.RACE_OPPONENT_SPEED_PERCENT_KEY);
        var layout = close.Value(RaceTelemetryTracker.RACE_TRACK_LAYOUT_KEY) ?? "sandbox";
        close.Forget(RaceTelemetryTracker.RACE_OPPONENT_KEY, RaceTelemetryTracker.RACE_WON_KEY, RaceTelemetryTracker.RACE_OPPONENT_SPEED_PERCENT_KEY, RaceTelemetryTracker.RACE_TRACK_LAYOUT_KEY);
        tracker.Data = null;
        tracker.CleanupUIHandler();
        global::Telemetry.CloseRaceActivity(
            exit_reason: ExitReason(close.IsLeft),
            main_character: close.Pup,
            opponent_character: opponent,
            race_won: won.ToLowerInvariant(),
            opponent_speed_percent: speed,
            race_duration: close.Duration,
            location_race: close.Location,
            nb_treats_won: bool.TryParse(won, out var isWon) && isWon && !close.IsLeft ? Text(close.Data.GetActivityTreatRewardCount(checkActivityCompletion: false)) : "0",
            track_layout: layout,
            stunt_pieces_triggered: Text(race.StuntUIShown),
            stunts_performed: Text(race.StuntUIPressed),
            nb_speedboosts_used: Text(race.BoostUIPressed));
    }

    private static void TryCloseFixableActivityEvent(Close close)
    {
        var possible = Text(GetTotalPossibleTreats(close.Data));
        var isComplete = close.Data.CompletedActivity;
        global::Telemetry.CloseFixableActivity(
            fixable_detail: close.Name,
            fixable_mechanic_detail: Lower(close.Data.MechanicDetail),
            fixable_goal_type: Lower(close.Data.ActivityType),
            fixable_complete: Flag(isComplete),
            fixable_complete_detail: isComplete ? "treats" : Lower(close.Activity.CompleteDetail),
            fixable_duration: close.Duration,
            fixable_was_broken: close.Value(WasBroken)?.ToLowerInvariant() ?? "false",
            location_fixable: close.Location,
            percent_score: Text(close.Activity.PercentScore),
            nb_total_possible_treats: possible,
            nb_total_won_treats: isComplete ? possible : "0",
            main_character: close.Pup);
    }

    private static void TrySendCloseTrackPieceInteractionEvent(Close close)
    {
        global::Telemetry.CloseTrackPieceInteraction(
            track_piece_detail: close.Name,
            duration: close.Duration,
            location_track_piece: close.Location,
            stunt_piece: Flag(close.Has(CACHED_CUSTOM_DATA_STUNT_PIECE)),
            stunt_performed: Flag(close.Has(RUNTIME_CUSTOM_DATA_STUNT_PERFORMED)),
            nb_treat_earned: "0",
            main_character: close.Pup);
        close.Forget(CACHED_CUSTOM_DATA_STUNT_PIECE, RUNTIME_CUSTOM_DATA_STUNT_PERFORMED);
    }

    private static void TrySendMinionAttackEvent(WorldObjectData data, string location)
        => global::Telemetry.MinionAttack(location, Text(GetTotalPossibleTreats(data)), data.TelemetryName);

    private static void OnSandboxCollisionEventReceived(SandboxCollisionTelemetryGameEvent collision)
    {
        if (Alive(collision.WorldObjectData) && Locator.Get<SandboxAreaService>() is { } areas && Locator.Get<CharacterService>() is { } pups)
        {
            global::Telemetry.ReactionCollide(
                collide_detail: collision.WorldObjectData.TelemetryName.ToLowerInvariant(),
                location_single_tap: Lower(areas.CurrentLocation),
                main_character: Lower(pups.CurrentCharacter?.CharacterName ?? CharacterName.NONE));
        }
    }

    private static (int Earned, int Possible) GetTreats(WorldObjectData data)
    {
        var possible = GetTotalPossibleTreats(data);
        var earned = data.CompletedActivity ? possible : 0;
        TryUpdateTreatCounts(data, ref earned, ref possible);
        return (earned, possible);
    }

    private static int GetTotalPossibleTreats(WorldObjectData data)
    {
        if (data.ForceSendWorldObjectTreatCount)
        {
            return data.GetActivityMaxPossibleTreatRewardCount();
        }
        return data.ActivityType switch
        {
            eActivityType.SINGLE_GOAL => Locator.Get<CharacterProgressionService>()?.SingleGoalPayoffTreatCount() ?? 0,
            eActivityType.MULTI_GOAL => Locator.Get<CharacterProgressionService>()?.MultiGoalPayoffTreatCount() ?? 0,
            eActivityType.CREATIVE or eActivityType.HIGH_SCORE or eActivityType.FIXABLE or eActivityType.RACE or eActivityType.MINION
                => data.GetActivityMaxPossibleTreatRewardCount(),
            _ => 0,
        };
    }

    // Some activities store the exact number of treats that they have paid.
    private static void TryUpdateTreatCounts(WorldObjectData data, ref int earned, ref int possible)
    {
        if (TryGetNumber(data, RUNTIME_CUSTOM_DATA_TREATS_EARNED, out var paid))
        {
            earned = paid;
        }
        if (TryGetNumber(data, RUNTIME_CUSTOM_DATA_EXTRA_TREATS_EARNED, out var extra))
        {
            earned += extra;
        }
        possible = Math.Max(possible, earned);
    }

    private static bool TryGetNumber(WorldObjectData data, string key, out int number)
    {
        number = 0;
        return data.GetCustomDataValue(key, out var text) && int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);
    }

    private static string Flag(bool value) => value ? "true" : "false";

    private static string ExitReason(bool isLeft) => isLeft ? "back_button" : "complete";

    private sealed record Counters(
        eCustomUserProperties Total,
        eCustomUserProperties PerPup = eCustomUserProperties.NONE,
        eCustomUserProperties SinceReward = eCustomUserProperties.NONE,
        eCustomUserProperties SinceHero = eCustomUserProperties.NONE,
        eCustomUserProperties SinceLocation = eCustomUserProperties.NONE,
        eCustomUserProperties Details = eCustomUserProperties.NONE);

    /// <summary>The values that all reports of an activity's end need.</summary>
    private sealed record Close(SandboxActivityGameEvent Activity, WorldObjectData Data, string Location, string Pup)
    {
        public string Name => Data.TelemetryName.ToLowerInvariant();

        public string Duration => Text((int)Data.Duration);

        public bool IsLeft => Activity.CompleteDetail == SandboxActivityGameEvent.eCompleteDetail.BACK_BUTTON;

        public bool Has(string key) => Data.GetCustomDataValue(key, out _);

        public string Value(string key) => Data.GetCustomDataValue(key, out var value) ? value : null;

        public void Forget(params string[] keys) => Array.ForEach(keys, Data.RemoveCustomData);
    }
}
