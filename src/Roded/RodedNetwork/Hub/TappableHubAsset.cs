namespace Roded.RodedNetwork.Hub;

/// <summary>The parts of the popup that lead to a store. Stores tell campaigns by these names.</summary>
public enum TappableHubAsset
{
    None = 0,
    Img = 1,
    Ico = 2,
    Vid = 3,
    Scr = 4,
    Ban = 5,
    Log = 6,
}
