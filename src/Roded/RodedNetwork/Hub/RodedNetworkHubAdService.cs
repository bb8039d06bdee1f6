using System;
using System.Collections.Generic;
using Engine.Frame;
using Roded.Advertising.Configurations;
using Roded.Advertising.Services;

namespace Roded.RodedNetwork.Hub;

/// <summary>Gets the popup with the maker's other games ready and shows it.</summary>
public sealed partial class RodedNetworkHubAdService
{
    /// <summary>One of the first icons has come, or won't.</summary>
    public static event Action OnIntialized { add { } remove { } }

    /// <summary>What becomes of the popup.</summary>
    public static event Action<AdvertisementServiceStatus> HubAdStatusUpdated { add { } remove { } }

    public static event Action OnAgeGateSuccess { add { } remove { } }

    /// <summary>Without success.</summary>
    public static event Action OnAgeGateClosed { add { } remove { } }

    public static RodedNetworkHubCampaignConfiguration Configuration { get; private set; }

    /// <summary>A grown-up has answered already while this popup was open.</summary>
    public static bool SuppressExitGate { get; set; }

    public static bool MoreRodedHubIsShowing() => false;

    public static void CacheInterstitialAd(AdConfig.AdEntry entry)
    {
    }

    public static void CacheHubButtonAd(AdConfig.AdEntry entry)
    {
    }

    public static bool IsInterstitialAdCached(AdConfig.AdEntry entry) => false;

    public static bool IsHubButtonAdCached(AdConfig.AdEntry entry) => false;

    public static void PlayInterstitialAd()
    {
    }

    public static void PlayHubButtonAd()
    {
    }

    public static void ClearInterstitialAdCache()
    {
    }

    public static void ClearHubButtonAdCache()
    {
    }
}
