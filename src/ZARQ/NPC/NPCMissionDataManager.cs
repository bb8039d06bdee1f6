using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.NPC;

/// <summary>The missions of all residents.</summary>
public sealed class NPCMissionDataManager : DataAsset
{
    [Authored]
    private List<NPCMissionData> m_NPCMissionDatas = [];

    public List<NPCMissionData> NPCMissionDatas => m_NPCMissionDatas;

    [AliveOrNull]
    public NPCMissionData GetMissionData(eNPCType giver) => m_NPCMissionDatas.Find(data => Alive(data) && data.MissionGiver == giver);

    public NPCMissionData.MissionGoalData GetMissionGoalData(eNPCType giver, eNPCMissionGoalType goal) => GetMissionData(giver)?.GetMissionGoalData(goal);
}
