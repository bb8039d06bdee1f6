using System.Collections;
using Engine.Numbers;
using ZARQ.Characters;
using ZARQ.NPC;

namespace ZARQ.Entity;

/// <summary>A point of somebody's mission: where they wait, or where what they ask for may lie.</summary>
public sealed class NPCMissionEntityData : EntityData
{
    private eNPCType m_NPCType;
    private eNPCMissionGoalType m_MissionGoalType;
    private NPCMissionEntity.eDataType m_DataType;
    private int m_Priority;
    private CharacterName m_NeedCharacterUnlock;

    public NPCMissionEntityData(eNPCType npcType, eNPCMissionGoalType missionGoalType, NPCMissionEntity.eDataType dataType, int priority, CharacterName needCharacterUnlock, string id, Vector3 worldPosition, Vector3 eulerAngles)
        : base(id, worldPosition, eulerAngles)
        => (m_NPCType, m_MissionGoalType, m_DataType, m_Priority, m_NeedCharacterUnlock) = (npcType, missionGoalType, dataType, priority, needCharacterUnlock);

    public NPCMissionEntityData(Hashtable table) : base(table)
    {
    }

    public eNPCType NPCType => m_NPCType;

    public eNPCMissionGoalType MissionGoalType => m_MissionGoalType;

    public NPCMissionEntity.eDataType DataType => m_DataType;

    public int Priority => m_Priority;

    /// <summary>The pup without whom this point isn't used.</summary>
    public CharacterName NeedCharacterUnlock => m_NeedCharacterUnlock;

    /// <summary>One metre before it.</summary>
    public Vector3 GetInFrontPosition() => m_WorldPosition + Quaternion.FromEuler(m_EulerAngles) * Vector3.Forward;
}
