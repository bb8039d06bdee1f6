namespace ZARQ.UI;

/// <summary>The commands that content can give to a control. Content stores the numbers: never change them.</summary>
public enum eUICommand
{
    NONE = 0,
    COUNTER_SET_TILE_COUNT = 1,
    COUNTER_FILL_DOTS = 2,
    COUNTER_ADD_SCORE = 3,
    COUNTER_ICON = 4,
    HIGHSCORE_ICON = 11,
    HIGHSCORE_SET_STARS_METER_VALUES = 12,
    TAP_SET_VISUAL = 21,
    MINIGAME_TREAT_COUNTER_ICON = 31,
    MINIGAME_TREAT_COUNTER_MAX_SCORE = 32,
    MINIGAME_TREAT_COUNTER_ADD_SCORE = 33,
    PALET_SET_VISUAL = 41,
    PALET_SET_AUDIO = 42,
    GENERIC_GO_TO_PAUSE_MENU = 1000,
}
