using System;
using Engine.Objects;

namespace Roded.RodedNetwork;

/// <summary>What the button to the maker's other games is doing.</summary>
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

/// <summary>Shows the button that leads to the maker's other games. There is none yet.</summary>
public static class RodedNetworkHubButtonManager
{
    public static event Action RodedNetworkHubButtonTapped { add { } remove { } }

    /// <summary>The games begin to be shown.</summary>
    public static event Action RodedNetworkHubButtonOpening { add { } remove { } }

    /// <summary>They are closed again.</summary>
    public static event Action RodedNetworkHubButtonFinished { add { } remove { } }

    public static event Action<RodedNetworkHubButtonStatus> RodedNetworkHubButtonStatusChanged { add { } remove { } }

    public static bool IsRodedNetworkHubButtonVisible => false;

    /// <summary>In units of the interface.</summary>
    public static float RodedNetworkHubButtonWidth => 0;

    public static string CurrentButtonAnimationName => "";

    /// <param name="parent">Null for a place of its own.</param>
    public static void ShowHubButton(string location, Transform parent)
    {
    }

    public static void RemoveRodedNetworkHubButton(bool clearCache)
    {
    }
}
