namespace ZARQ.Missions;

/// <summary>The missions that the pups' leader calls them to. There are none yet.</summary>
public static class HeroModeService
{
    public static bool IsMissionPayoffPending => false;
}
