namespace Roded.RodedNetwork.HubButton;

/// <summary>The status of the button to the maker's other games.</summary>
public enum RodedNetworkHubButtonStatus
{
    UNKOWN = 0,
    DISPLAYED = 1,
    HIDDEN = 2,
    WILL_DISPLAY = 3,
    SLIDING_OUT = 4,
    SLIDING_IN = 5,
    ACTIVE = 6,
    IN_ACTIVE = 7,
    INTERNAL_ERROR = 8,
    NO_APP_ICONS_FOUND = 9,
    SWITCH_ICON = 10,
}
