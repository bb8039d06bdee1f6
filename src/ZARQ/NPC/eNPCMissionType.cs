namespace ZARQ.NPC;

/// <summary>The kind of help that a resident asks for.</summary>
public enum eNPCMissionType
{
    NONE,
    SEARCH,
    DELIVERY,
}
