namespace ZARQ.PatternGeneration;

/// <summary>How much lies in the lanes. Configurations keep the numbers.</summary>
public enum ePatternDifficulty
{
    NONE = -1,
    START = 0,
    SUPER_EASY = 1,
    EASY = 2,
    MEDIUM = 3,
    HARD = 4,
    SUPER_HARD = 5,
    REST_PATTERN = 6,
    FTUX = 7,
}
