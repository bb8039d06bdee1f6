using Engine.Objects;
using ZARQ.Characters;
using ZARQ.NPC;

namespace ZARQ.Entity;

/// <summary>Stands where somebody waits for help, or where what they ask for may lie.</summary>
public sealed class NPCMissionEntity : Entity
{
    /// <summary>What the point is for. The numbers are kept in files.</summary>
    public enum eDataType
    {
        NONE = 0,

        /// <summary>Where somebody or something is as a rule.</summary>
        DEFAULT = 1,

        NPC_GOAL = 2,
        CHARACTER_SPAWN = 3,

        /// <summary>Where the pups' leader thanks them.</summary>
        HERO_MODE_PAYOFF_GIVER = 4,
    }

    [Authored]
    private eNPCType m_NPCType;

    [Authored]
    private eNPCMissionGoalType m_MissionGoalType;

    [Authored]
    private eDataType m_DataType;

    [Authored]
    private int m_Priority;

    [Authored]
    private CharacterName m_NeedCharacterUnlock;

    public override EntityData Serialize()
    {
        SetId();
        return m_Data = new NPCMissionEntityData(m_NPCType, m_MissionGoalType, m_DataType, m_Priority, m_NeedCharacterUnlock, m_Id, Transform.Position, Transform.Euler);
    }
}
