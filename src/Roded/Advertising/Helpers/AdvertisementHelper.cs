using System;
using Engine.Objects;
using Roded.Advertisements.Utilities;

namespace Roded.Advertising.Helpers;

/// <summary>Shows advertisements, where the game has any and its rule allows them.</summary>
public static class AdvertisementHelper
{
    private const float SecondsInMinute = 60;

    private static PlayTimeTracker s_playTimeTracker;
    private static Action<bool, string> s_onPreloadResult;

    /// <summary>There are none yet.</summary>
    public static bool IsAdBeingDisplayed => false;

    public static bool IsAttemptingToShowAd => false;

    /// <summary>The player's own switch.</summary>
    public static bool AreAdvertisementsEnabled { get; set; } = true;

    /// <summary>There is nothing to switch yet.</summary>
    public static bool CanToggleAdvertisement => false;

    /// <summary>Told whether the advertisement for an occasion is there.</summary>
    public static event Action<bool, string> OnPreloadResult
    {
        add => Handlers.AddOnce(ref s_onPreloadResult, value);
        remove => s_onPreloadResult -= value;
    }

    public static Func<bool> CanShowAdvertisements { get; set; } = static () => true;

    /// <summary>Counts the minutes of play from now on.</summary>
    public static void StartPlaytimeTracker()
    {
        s_playTimeTracker?.Dispose();
        s_playTimeTracker = new PlayTimeTracker(SecondsInMinute);
        s_playTimeTracker.Start();
    }

    /// <summary>Nobody has one to show.</summary>
    public static bool CanShowAdvertisement(string location, bool ignoreTimers) => false;

    /// <summary>Nobody has one to load, and says so at once.</summary>
    public static void PreloadAdvertisement(string location, bool ignorePlayTimeTimer) => Guard.Raise(s_onPreloadResult, false, location);

    public static void ShowAdvertisement(string location, int reward, string locationPrefix, bool ignoreTimers)
    {
    }
}
