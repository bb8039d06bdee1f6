namespace ZARQ.NPC;

/// <summary>What a resident wants.</summary>
public enum eNPCMissionType
{
    NONE,
    SEARCH,
    DELIVERY,
}
