using Roded.Saving;

namespace ZARQ.Utilities;

/// <summary>How often the game has been started on this device.</summary>
public static class GameSessions
{
    private const string CURRENT_SESSION_SAVE_KEY = "CURRENT_SESSION_SAVE_KEY";

    /// <summary>1 in the first.</summary>
    public static int Current => SaveManager.Instance.Load(CURRENT_SESSION_SAVE_KEY, 0);

    /// <summary>The map stands before the town, as the player chooses first where to go.</summary>
    public static bool IsAppLaunch { get; internal set; }

    internal static int Begin()
    {
        SaveManager.Instance.Save(CURRENT_SESSION_SAVE_KEY, Current + 1, true);
        return Current;
    }
}
