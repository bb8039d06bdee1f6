namespace Roded.RodedNetwork;

/// <summary>Knows how often the game was installed and started. There is no network of games yet, so it knows nothing.</summary>
public static class RodedNetworkService
{
    public static bool IsReady => false;

    public static int TotalNbInstall => 0;

    public static int TotalNbLaunch => 0;
}
