using Engine.Objects;
using ZARQ.Characters;
using ZARQ.NPC;

namespace ZARQ.Entity;

/// <summary>Marks the place of a resident who waits for help, or a place for the thing that the resident asks for.</summary>
public sealed class NPCMissionEntity : Entity
{
    /// <summary>The use of the point. Files store the numbers.</summary>
    public enum eDataType
    {
        NONE = 0,

        /// <summary>The usual place of a resident or a thing.</summary>
        DEFAULT = 1,

        NPC_GOAL = 2,
        CHARACTER_SPAWN = 3,

        /// <summary>The place where the pups' leader thanks them.</summary>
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
