using Engine.Objects;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.NPC;

/// <summary>Finds those who give errands, and what is looked for, among the things that are there.</summary>
public static class MissionRoles
{
    [AliveOrNull]
    public static NPCController GetNPC(this WorldObjectService things, eNPCType npcType) => things.FindMissionRole<NPCController>(npc => npc.NPCType == npcType);

    [AliveOrNull]
    public static NPCMissionGoalController GetNPCMissionGoal(this WorldObjectService things, eNPCMissionGoalType missionGoalType)
        => things.FindMissionRole<NPCMissionGoalController>(goal => goal.MissionGoalType == missionGoalType);
}
