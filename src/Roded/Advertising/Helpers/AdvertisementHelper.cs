using System;
using Roded.Advertisements.Utilities;

namespace Roded.Advertising.Helpers;

/// <summary>Shows advertisements, where the game has any and its rule allows them.</summary>
public static class AdvertisementHelper
{
    private const float SecondsInMinute = 60;

    private static PlayTimeTracker s_playTimeTracker;

    /// <summary>There are none yet.</summary>
    public static bool IsAdBeingDisplayed => false;

    public static bool IsAttemptingToShowAd => false;

    /// <summary>The player's own switch.</summary>
    public static bool AreAdvertisementsEnabled { get; set; } = true;

    /// <summary>There is nothing to switch yet.</summary>
    public static bool CanToggleAdvertisement => false;

    /// <summary>Told whether the advertisement for an occasion is there.</summary>
    public static event Action<bool, string> OnPreloadResult { add { } remove { } }

    public static Func<bool> CanShowAdvertisements { get; set; } = static () => true;

    /// <summary>Counts the minutes of play from now on.</summary>
    public static void StartPlaytimeTracker()
    {
        s_playTimeTracker?.Dispose();
        s_playTimeTracker = new PlayTimeTracker(SecondsInMinute);
        s_playTimeTracker.Start();
    }

    public static void PreloadAdvertisement(string location, bool ignorePlayTimeTimer)
    {
    }

    public static void ShowAdvertisement(string location, int reward, string locationPrefix, bool ignoreTimers)
    {
    }
}
