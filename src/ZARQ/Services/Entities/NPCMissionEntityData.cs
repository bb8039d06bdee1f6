using System.Collections;
using Engine.Numbers;
using Roded.Extensions;
using ZARQ.Characters;
using ZARQ.NPC;

namespace ZARQ.Entity;

/// <summary>A point of a resident's mission: the place of the resident, or one for the thing that the resident asks for.</summary>
public sealed class NPCMissionEntityData : EntityData
{
    private const string NPC_TYPE_KEY = "NPCType";
    private const string MISSION_GOAL_TYPE_KEY = "MissionGoalType";
    private const string DATA_TYPE_KEY = "NPCEntityDataType";
    private const string PRIORITY_KEY = "Priority";
    private const string NEED_CHARACTER_UNLOCK_KEY = "NeedCharacterUnlock";

    private eNPCType m_NPCType;
    private eNPCMissionGoalType m_MissionGoalType;
    private NPCMissionEntity.eDataType m_DataType;
    private int m_Priority;
    private CharacterName m_NeedCharacterUnlock;

    public NPCMissionEntityData(
        eNPCType npcType, eNPCMissionGoalType missionGoalType, NPCMissionEntity.eDataType dataType, int priority, CharacterName needCharacterUnlock,
        string id, Vector3 worldPosition, Vector3 eulerAngles)
        : base(id, worldPosition, eulerAngles)
        => (m_NPCType, m_MissionGoalType, m_DataType, m_Priority, m_NeedCharacterUnlock) = (npcType, missionGoalType, dataType, priority, needCharacterUnlock);

    public NPCMissionEntityData(Hashtable table) : base(table)
    {
    }

    public eNPCType NPCType => m_NPCType;

    public eNPCMissionGoalType MissionGoalType => m_MissionGoalType;

    public NPCMissionEntity.eDataType DataType => m_DataType;

    public int Priority => m_Priority;

    /// <summary>The point is used only after this pup has been unlocked.</summary>
    public CharacterName NeedCharacterUnlock => m_NeedCharacterUnlock;

    /// <summary>The place one metre in front of the point.</summary>
    public Vector3 GetInFrontPosition() => m_WorldPosition + Quaternion.FromEuler(m_EulerAngles) * Vector3.Forward;

    public override Hashtable Serialize()
    {
        var table = base.Serialize();
        (table[NPC_TYPE_KEY], table[MISSION_GOAL_TYPE_KEY], table[DATA_TYPE_KEY]) = ((int)m_NPCType, (int)m_MissionGoalType, (int)m_DataType);
        (table[PRIORITY_KEY], table[NEED_CHARACTER_UNLOCK_KEY]) = (m_Priority, (int)m_NeedCharacterUnlock);
        return table;
    }

    public override void Deserialize(Hashtable table)
    {
        base.Deserialize(table);
        m_NPCType = (eNPCType)table.GetValue(NPC_TYPE_KEY, 0);
        m_MissionGoalType = (eNPCMissionGoalType)table.GetValue(MISSION_GOAL_TYPE_KEY, 0);
        m_DataType = (NPCMissionEntity.eDataType)table.GetValue(DATA_TYPE_KEY, 0);
        m_Priority = table.GetValue(PRIORITY_KEY, 0);
        m_NeedCharacterUnlock = (CharacterName)table.GetValue(NEED_CHARACTER_UNLOCK_KEY, 0);
    }
}
