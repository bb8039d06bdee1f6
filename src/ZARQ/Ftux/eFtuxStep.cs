namespace ZARQ.Ftux;

/// <summary>What a new player is being shown; a higher number comes later.</summary>
public enum eFtuxStep
{
    NONE = 0,
    FIRST_HERO_MISSION = 60,
    DINO_KESTAN_CALL = 10001,
    DINO_GATE = 10002,
}
