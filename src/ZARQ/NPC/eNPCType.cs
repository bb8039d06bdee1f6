namespace ZARQ.NPC;

/// <summary>The people who ask the pups for help. The numbers are kept in saves.</summary>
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
}

/// <summary>What they ask for: somebody to be found, or something to be brought. The numbers are kept in saves.</summary>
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
}
