namespace Roded.RodedNetwork.Hub;

/// <summary>What somebody touched to see more of a game. Campaigns are told by these names.</summary>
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
