namespace ZARQ.Marketing;

/// <summary>Helps those who film the game. Nobody can switch it on yet.</summary>
public static class MarketingModeManager
{
    public static bool s_IsModeActive;
    public static bool s_HideUI;
}
