using System.Collections.Generic;
using ZARQ.NPC;

namespace ZARQ.Utilities;

/// <summary>A resident's mission has made progress, or was cancelled.</summary>
public sealed class NPCMissionGameEvent : BaseGameEvent
{
    public enum eGameEventType
    {
        NONE = 0,
        MISSION_BRIEFING_STARTED = 1,
        MISSION_BRIEFING_DONE = 2,
        NPC_TAPPED = 3,
        PAYOFF_STARTED = 4,
        TREAT_GIVEN = 5,
        MISSION_GOAL_GENERATED_BY_PROGRESSION_DATA = 6,
        MISSION_ACTIVATED = 7,
        MISSION_CANCELLED = 8,
        MISSION_COMPLETED = 9,
        MISSION_GENERATED_BY_MISSION_SERVICE = 10,
        AUTO_START_CURRENT_MISSION = 11,
        CONTEXT_CALLING_STATE_STARTED = 12,
    }

    public static class ParameterKeys
    {
        /// <summary>The whole seconds that an errand waited before it became the current one.</summary>
        public const string MISSION_IDLE_DURATION = "NPCMissionIdleDuration";

        /// <summary>How many errands there are now.</summary>
        public const string MISSION_COUNT = "NPCMissionCount";
    }

    private NPCMissionGameEvent()
    {
    }

    public eGameEventType GameEventType { get; private init; }

    public eNPCType NPCType { get; private init; }

    public eNPCMissionGoalType MissionGoalType { get; private init; }

    public Dictionary<string, object> Parameters { get; private init; }

    public static void SendEvent(eGameEventType gameEventType, eNPCType npcType, eNPCMissionGoalType missionGoalType, Dictionary<string, object> parameters = null)
        => GameEventDispatcher.DispatchEvent(new NPCMissionGameEvent
        {
            GameEventType = gameEventType,
            NPCType = npcType,
            MissionGoalType = missionGoalType,
            Parameters = new(parameters ?? []),
        });
}
