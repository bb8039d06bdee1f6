using Engine.Objects;

namespace Roded.RodedNetwork;

/// <summary>Shows the button that leads to the maker's other games. There is none yet.</summary>
public static class RodedNetworkHubButtonManager
{
    /// <param name="parent">Null for a place of its own.</param>
    public static void ShowHubButton(string location, Transform parent)
    {
    }

    public static void RemoveRodedNetworkHubButton(bool clearCache)
    {
    }
}
