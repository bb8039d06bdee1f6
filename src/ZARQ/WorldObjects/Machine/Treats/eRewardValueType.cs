namespace ZARQ.WorldObjects;

/// <summary>The kind of activity for which a reward is paid; it decides the number of treats. The numbers are stored.</summary>
public enum eRewardValueType
{
    /// <summary>Pays once for ever.</summary>
    SERIALIZED = 0,
    NPC_MISSION = 1,
    HERO_MISSION = 2,
    REPEATABLE_MULTI_GOAL = 3,
    REPEATABLE_SINGLE_GOAL = 4,
    NONE = 5,
    CREATIVE = 6,
    HIGH_SCORE = 7,
    CLOSE_FIXABLE = 8,
}
