using Roded.Types;

namespace ZARQ.UI;

/// <summary>The types of the controls that lie over a game.</summary>
public sealed class eUIHandlerType : TypeSafeEnum
{
    /// <summary>The town's pause button.</summary>
    public static readonly eUIHandlerType SETTINGS = new();

    /// <summary>Leaves an activity.</summary>
    public static readonly eUIHandlerType CANCEL = new();

    /// <summary>The resident who asks for help.</summary>
    public static readonly eUIHandlerType NPC_MISSION = new();

    /// <summary>The slots for missions.</summary>
    public static readonly eUIHandlerType MISSION_SLOTS = new();

    /// <summary>Opens the tray of pups.</summary>
    public static readonly eUIHandlerType CHARACTER_TRAY = new();

    /// <summary>Darkens the scene behind a step of the tutorial.</summary>
    public static readonly eUIHandlerType DARKEN_BACKGROUND = new();

    /// <summary>Opens the map of the worlds.</summary>
    public static readonly eUIHandlerType WORLD_MAP = new();

    /// <summary>The button to our other games; the service shows it, not a handler.</summary>
    public static readonly eUIHandlerType RODED_NETWORK = new();

    /// <summary>A wheel to turn.</summary>
    public static readonly eUIHandlerType SPINNING_WHEEL = new();

    /// <summary>The treats of the town, with their gift.</summary>
    public static readonly eUIHandlerType TREAT_COUNTER = new();

    /// <summary>The meter for the treats of a season.</summary>
    public static readonly eUIHandlerType SEASONAL_COUNTER = new();

    /// <summary>Fills with taps and drains.</summary>
    public static readonly eUIHandlerType TAP_METER = new();

    /// <summary>The big button of tap activities.</summary>
    public static readonly eUIHandlerType TAP = new();

    /// <summary>The hand that shows where to tap.</summary>
    public static readonly eUIHandlerType HAND_HINT = new();

    /// <summary>The tutorial's layer over an activity.</summary>
    public static readonly eUIHandlerType FTUX_ACTIVITY = new();

    /// <summary>Three, two, one, go.</summary>
    public static readonly eUIHandlerType COUNTDOWN = new();

    /// <summary>A banner.</summary>
    public static readonly eUIHandlerType TEXT = new();

    /// <summary>A pup is on its way.</summary>
    public static readonly eUIHandlerType LOADING_ICON = new();

    /// <summary>Done.</summary>
    public static readonly eUIHandlerType CHECKMARK_BUTTON = new();

    /// <summary>Skips the current film or activity.</summary>
    public static readonly eUIHandlerType SKIP_BUTTON = new();

    /// <summary>The stars.</summary>
    public static readonly eUIHandlerType HIGHSCORE = new();

    /// <summary>The stars one has won.</summary>
    public static readonly eUIHandlerType HIGHSCORE_PAYOFF = new();

    /// <summary>Changes the palette.</summary>
    public static readonly eUIHandlerType PALET_CHANGE_BUTTON = new();

    /// <summary>Two buttons: one back, one on.</summary>
    public static readonly eUIHandlerType LEFT_RIGHT_BUTTON = new();

    /// <summary>The colours.</summary>
    public static readonly eUIHandlerType INK_TRAY = new();

    /// <summary>The pause button of minigames.</summary>
    public static readonly eUIHandlerType PAUSE = new();

    /// <summary>A row of dots.</summary>
    public static readonly eUIHandlerType COUNTER = new();

    /// <summary>The meter of the diving minigame.</summary>
    public static readonly eUIHandlerType DUVK_TREAT_COUNTER = new();

    /// <summary>The treats of an activity.</summary>
    public static readonly eUIHandlerType MINIGAME_TREAT_COUNTER = new();

    /// <summary>The lines that fly by at full speed.</summary>
    public static readonly eUIHandlerType FX_BOOST_RACING = new();

    /// <summary>The boost button of a race.</summary>
    public static readonly eUIHandlerType RACING_BOOST_UI = new();

    /// <summary>The bar that shows which racer is ahead.</summary>
    public static readonly eUIHandlerType RACING_POSITION_BAR = new();

    /// <summary>A stunt in the air.</summary>
    public static readonly eUIHandlerType STUNT_TAP_UI = new();

    /// <summary>The tap button of a race.</summary>
    public static readonly eUIHandlerType RACING_TAP_UI = new();

    /// <summary>The start of a race.</summary>
    public static readonly eUIHandlerType RACING_RACE_START_UI = new();

    /// <summary>The countdown of a race.</summary>
    public static readonly eUIHandlerType RACING_COUNTDOWN_UI = new();

    /// <summary>After the race.</summary>
    public static readonly eUIHandlerType RACING_GAME_OVER_UI = new();

    /// <summary>A lever to hold.</summary>
    public static readonly eUIHandlerType STEER_TAP_UI = new();

    private eUIHandlerType()
    {
    }

    public static implicit operator string(eUIHandlerType type) => type?.Value;

    public static implicit operator eUIHandlerType(string value) => CastedImplicitOperator<eUIHandlerType>(value);
}
