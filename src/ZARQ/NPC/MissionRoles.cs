using Engine.Objects;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.NPC;

/// <summary>Finds the residents who give missions and the things that are searched, among all loaded world objects.</summary>
public static class MissionRoles
{
    [AliveOrNull]
    public static NPCController GetNPC(this WorldObjectService things, eNPCType npcType) => things.FindMissionRole<NPCController>(npc => npc.NPCType == npcType);

    [AliveOrNull]
    public static NPCMissionGoalController GetNPCMissionGoal(this WorldObjectService things, eNPCMissionGoalType missionGoalType)
        => things.FindMissionRole<NPCMissionGoalController>(goal => goal.MissionGoalType == missionGoalType);
}
