namespace ZARQ.NPC;

/// <summary>The residents who give missions. Saves store the numbers.</summary>
public enum eNPCType
{
    NONE = 0,
    MIREL = 1,
    PURRLA = 2,
    Kestan = 3,
    MAYOR_PELLHAM = 4,
    XELTO = 5,
    CAPTAIN_KELPIN = 6,
    MR_QUILLAN = 7,
    HOLVO = 8,
    TOLBO = 9,

    // Residents of other worlds.
    QUEEN_MIMPLE = 101,
}
