using System;

namespace Roded.Advertising.Helpers;

/// <summary>Shows advertisements, where the game has any and its rule allows them.</summary>
public static class AdvertisementHelper
{
    /// <summary>There are none yet.</summary>
    public static bool IsAdBeingDisplayed => false;

    public static bool IsAttemptingToShowAd => false;

    public static Func<bool> CanShowAdvertisements { get; set; } = static () => true;
}
