using System;
using Engine.Objects;

namespace Roded.RodedNetwork;

/// <summary>Shows the button that leads to the maker's other games. There is none yet.</summary>
public static class RodedNetworkHubButtonManager
{
    public static event Action RodedNetworkHubButtonTapped { add { } remove { } }

    /// <param name="parent">Null for a place of its own.</param>
    public static void ShowHubButton(string location, Transform parent)
    {
    }

    public static void RemoveRodedNetworkHubButton(bool clearCache)
    {
    }
}
