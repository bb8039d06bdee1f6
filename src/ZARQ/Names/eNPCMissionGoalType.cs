namespace ZARQ.NPC;

/// <summary>The things that residents miss or wait for. Saves store the numbers.</summary>
public enum eNPCMissionGoalType
{
    NONE = 0,
    PURRLA = 1,
    PECKORA = 2,
    MOOLBA = 3,
    TRASHKO = 4,
    SHAMPOO_BOTTLE = 5,
    MAYOR_SATCHEL = 6,
    CALL_PAD = 7,
    SUPER_TRIKE = 8,
    YELLOW_HELMET = 9,
    BACKPACK = 10,
    MONOCULAR = 11,
    SHAKING_BARREL = 12,
    CAKE = 13,
    GROCERY = 14,
    BIGGEST_SQUASH = 15,
    SNOW_MONSTER = 16,
    LOGS = 17,
    SNOWBOARD = 18,

    // The missing things of other worlds.
    QUEENS_SLIPPER = 101,
    QUEENS_TEDDY = 102,
}
