namespace ZARQ.Seasonal;

/// <summary>The treats of all seasons. The save keys of their counts begin with the names.</summary>
public enum eSeasonalCurrency
{
    NONE = 0,
    JACK_O_LANTERN = 1,
    GHOST = 2,
    BALLOON = 3,
    CANDY_CANE = 4,
    SNOWFLAKE = 5,
    GINGERBREAD_MEN = 6,
    EASTER_EGG_1 = 7,
    EASTER_EGG_2 = 8,
    EASTER_EGG_3 = 9,
    VALENTINE_1 = 10,
    VALENTINE_2 = 11,
    VALENTINE_3 = 12,
}
