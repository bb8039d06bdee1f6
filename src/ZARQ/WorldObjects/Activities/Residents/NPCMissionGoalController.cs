using Engine.Objects;
using ZARQ.NPC;

namespace ZARQ.WorldObjects;

/// <summary>What somebody of the town has lost or waits for.</summary>
public class NPCMissionGoalController : WorldObjectBaseController
{
    [Authored]
    protected eNPCMissionGoalType m_MissionGoalType;

    public eNPCMissionGoalType MissionGoalType => m_MissionGoalType;
}
