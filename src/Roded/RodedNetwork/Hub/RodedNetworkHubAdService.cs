/*
 * Prepares and shows two independent popups, one that comes by itself and one behind a button,
 * each with its own window and CachedAd. The first instance loads the campaigns, and a server
 * response starts the download of the icons. After that the order is Cache, IsCached, Play; Cache
 * picks campaign, game and layout and lets the window load them. Results go out through
 * HubAdStatusUpdated. Dismissal empties the slot, so each showing needs a new Cache.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Frame;
using Engine.Objects;
using Roded.AgeGates.Telemetry;
using Roded.Advertising.Configurations;
using Roded.Advertising.Services;
using Roded.Advertising.Utilities;
using Roded.Configurations;
using Roded.Downloads.Requests;
using Roded.Flow;
using Roded.RodedNetwork.Creatives;
using Roded.RodedNetwork.Extensions;
using Roded.RodedNetwork.Telemetry;
using Roded.Services;

namespace Roded.RodedNetwork.Hub;

/// <summary>
/// The popup with the maker's other games: gets one ready for places where it comes by itself, and one for the button that opens it, and
/// shows them.
/// </summary>
public sealed partial class RodedNetworkHubAdService
{
    /// <summary>Stands for the places of all buttons, whose own names end with it.</summary>
    public const string HubButton = "HubButton";

    // Two services, so that the popup and the button have a window each.
    private static readonly RodedNetworkHubMoreRodedAdService s_interstitial = new();
    private static readonly RodedNetworkHubMoreRodedAdService s_hubButton = new();

    /// <summary>
    /// Each slot is filled by Cache and is null again after Clear or dismissal.
    /// </summary>
    private static CachedAd m_CachedInterstitialAd;
    private static CachedAd m_CachedHubButtonAd;

    static RodedNetworkHubAdService()
    {
        // The handlers are linked once, as both services last as long as the class.
        s_interstitial.ButtonTapped += OnInterstitialAdTapped;
        s_interstitial.AdDismissed += OnInterstitialAdDismissed;
        s_hubButton.ButtonTapped += OnHubButtonAdTapped;
        s_hubButton.AdDismissed += OnHubButtonAdDismissed;
    }

    /// <summary>The first icon is here, or won't come.</summary>
    public static event Action OnIntialized;

    /// <summary>Raised when the status of the popup changes.</summary>
    public static event Action<AdvertisementServiceStatus> HubAdStatusUpdated;

    public RodedNetworkHubAdService()
    {
        // Runs for each new instance, while the campaigns below are loaded just when no living
        // configuration exists.
        Media?.RequiresCachedAssetCleanup();
        if (Alive(Configuration))
        {
            return;
        }
        // The callback may run before Load returns, and needs this property.
        Configuration = DataAsset.Create<RodedNetworkHubCampaignConfiguration>();
        Configuration.ServerResponseReceived += OnServerResponseReceived;
        Configuration.Load();
    }

    public static RodedNetworkHubCampaignConfiguration Configuration { get; private set; }

    /// <summary>
    /// Null without the cross-promotion service, so callers must check it.
    /// </summary>
    internal static ContentProvider Media => CoreServices.Get<ICrossPromotionService>()?.MediaProvider;

    /// <summary>Whether the popup is open, so that nothing else may open.</summary>
    public static bool MoreRodedHubIsShowing() => s_interstitial.MoreRodedIsShowing || s_hubButton.MoreRodedIsShowing;

    public static void CacheInterstitialAd(AdConfig.AdEntry entry)
    {
        // After a touch on the button the animation isn't marked as automatic.
        if (RodedNetworkHubWrapper.HubTrigger != RodedNetworkHubWrapper.eHubTrigger.HUB_BUTTON_TAPPED)
        {
            UserActivity.AddToHubTelemery(UserActivity.ButtonAnimation, "Automatic");
        }
        Cache(s_interstitial, ref m_CachedInterstitialAd, entry);
    }

    public static void CacheHubButtonAd(AdConfig.AdEntry entry) => Cache(s_hubButton, ref m_CachedHubButtonAd, entry);

    public static bool IsInterstitialAdCached(AdConfig.AdEntry entry) => IsCached(s_interstitial, m_CachedInterstitialAd, entry);

    public static bool IsHubButtonAdCached(AdConfig.AdEntry entry) => IsCached(s_hubButton, m_CachedHubButtonAd, entry);

    public static void PlayInterstitialAd() => Play(s_interstitial, m_CachedInterstitialAd);

    public static void PlayHubButtonAd() => Play(s_hubButton, m_CachedHubButtonAd);

    public static void ClearInterstitialAdCache() => Clear(s_interstitial, ref m_CachedInterstitialAd);

    public static void ClearHubButtonAdCache() => Clear(s_hubButton, ref m_CachedHubButtonAd);

    /// <summary>
    /// Both popups share this event, and the status doesn't say which of them it is about.
    /// </summary>
    internal static void SendStatus(AdvertisementServiceStatus status) => Guard.Raise(HubAdStatusUpdated, status);

    private static void OnInterstitialAdDismissed()
    {
        // Must come before OnDismissed, because the status sent there makes the handler close the
        // telemetry session.
        UserActivity.SetCDNAnalytics(MoreRodedView.LastDownloadRequest);
        OnDismissed(ref m_CachedInterstitialAd);
    }

    private static void OnHubButtonAdDismissed()
    {
        OnDismissed(ref m_CachedHubButtonAd);
        // Reset after the status has gone out, so that its listeners can still see what opened the
        // popup. Other triggers are left alone.
        if (RodedNetworkHubWrapper.HubTrigger == RodedNetworkHubWrapper.eHubTrigger.HUB_BUTTON_TAPPED)
        {
            RodedNetworkHubWrapper.HubTrigger = RodedNetworkHubWrapper.eHubTrigger.NONE;
        }
    }

    private static void OnDismissed(ref CachedAd shown)
    {
        // The slot is emptied before the status is sent. A listener may prepare the next popup at
        // once, and the clean-up at the end then touches the old advertisement and not the new
        // one.
        var ad = shown;
        shown = null;
        SuppressExitGate = false;
        UserActivity.AddToHubTelemery(UserActivity.NBDownloadTapped, Text(ad.NbDownloadTapped));
        if (IsGateOpen)
        {
            // A gate that is still open belongs to the popup that is going away, so it is closed
            // too.
            FlowManager.Existing?.TriggerAction("CLOSE");
        }
        SendStatus(AdvertisementServiceStatus.AdDismissed);
        ad.Clear();
        Resources.ReleaseUnused();
    }

    private static void Cache(RodedNetworkHubMoreRodedAdService popup, ref CachedAd cached, AdConfig.AdEntry entry)
    {
        // Whatever was prepared in this slot is dropped, even if the new attempt fails.
        Clear(popup, ref cached);
        // The slot is filled before the window starts loading, so that code called meanwhile finds
        // the new advertisement.
        var ad = cached = new CachedAd { AdEntry = entry };
        SetCurrentRequest(entry, ad);
        // No matching campaign and a campaign without apps both count as failure.
        if (ad.CurrentServingRequest is not { Apps.Count: > 0 } request)
        {
            SendStatus(AdvertisementServiceStatus.AdCacheFailed);
            return;
        }
        // This may be null for an app that the catalogue doesn't know. A popup for one game then
        // has no address and reports failure, while a grid goes by the campaign's list.
        ad.App = RodedNetworkCreativesConfiguration.GetAppMetadata(request.GetApp());
        ad.Layout = RodedNetworkHubMoreRodedAdService.LayoutConfiguration.GetRandomLayout(entry, entry.AdType());
        popup.Cache(ad);
    }

    private static void Clear(RodedNetworkHubMoreRodedAdService popup, ref CachedAd cached)
    {
        // The window goes first, because its views may still use the texture that Clear destroys.
        popup.UnLoadPopup();
        cached?.Clear();
        cached = null;
    }

    // The first campaign that names the place.
    private static void SetCurrentRequest(AdConfig.AdEntry entry, CachedAd ad)
    {
        // Campaigns name all buttons by one word: "MenuHubButton" is looked up as "HubButton",
        // while other places must match exactly.
        var key = entry.Location.Contains(HubButton, StringComparison.Ordinal) ? HubButton : entry.Location;
        ad.CurrentServingRequest = IfAlive(Configuration)?.Locations.FirstOrDefault(campaign => campaign.Locations.Contains(key));
    }

    private static bool IsCached(RodedNetworkHubMoreRodedAdService popup, CachedAd ad, AdConfig.AdEntry entry)
    {
        // The layout is read just when the window is ready, since the slot may be null otherwise.
        if (!popup.IsCached || !RodedNetworkHubLayoutConfiguration.IsValidLayout(ad.Layout.Name, entry.AdType()))
        {
            return false;
        }
        // Asking also changes the advertisement. A popup prepared for one place may serve another
        // whose type allows its layout, and telemetry and the close button's delay then follow the
        // new place.
        ad.AdEntry = entry;
        return true;
    }

    private static void Play(RodedNetworkHubMoreRodedAdService popup, CachedAd ad)
    {
        if (!popup.IsCached)
        {
            SendStatus(AdvertisementServiceStatus.AdDisplayFailed);
            return;
        }
        // Both telemetries get the layout before the window opens.
        var layout = ad.Layout.Name.ToString();
        UserActivity.AddToHubTelemery(UserActivity.HubType, layout);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.HubType, layout);
        popup.Show();
    }

    private static void OnServerResponseReceived(DynamicConfiguration configuration) => InitiateCreativesDownload();

    // Downloads the icons at once; pictures and films come when their popup is prepared. Files that none of them needs can be deleted.
    private static void InitiateCreativesDownload()
    {
        // A game in several campaigns is handled once, and unknown ones are dropped.
        var apps = Configuration.Locations.SelectMany(static campaign => campaign.Apps).Distinct().Select(RodedNetworkCreativesConfiguration.GetAppMetadata).Where(static app => app is not null).ToList();
        List<string> icons = [], others = [];
        foreach (var app in apps)
        {
            app.IconURIInfo.BuildAssetUri(icons);
            app.VideoURIInfo.BuildAssetUri(others);
            app.ImageURIInfo.BuildAssetUri(others);
        }
        if (icons.Count == 0 || Media is not { } media)
        {
            // A failed download must not keep anybody waiting.
            OnDownloadComplete();
            // OnIntialized has been raised although nothing was fetched; header and clean-up are
            // skipped as well.
            return;
        }
        LocalizedHeaderRequest.Init();
        // Pictures and films are marked before the clean-up is queued below, as no download
        // request speaks for them yet.
        others.ForEach(media.Keep);
        foreach (var icon in icons)
        {
            // The callback is given for each icon, so OnIntialized can be raised many times and
            // its listeners must bear that.
            media.Download(icon, OnDownloadComplete);
        }
        media.QueueCachedAssetsCleanup(new ContentProvider.CleanupCacheRequestInfo(RodedNetworkService.Uri));
    }

    private static void OnDownloadComplete() => Guard.Raise(OnIntialized);

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        (OnIntialized, HubAdStatusUpdated, OnAgeGateSuccess, OnAgeGateClosed) = (null, null, null, null);
        (Configuration, m_AgeGate, SuppressExitGate) = (null, null, false);
        (m_CachedInterstitialAd, m_CachedHubButtonAd, m_CurrentCachedAd) = (null, null, null);
        // The services sit in readonly fields and can't be replaced, so each has to drop its own
        // state.
        s_interstitial.Forget();
        s_hubButton.Forget();
    }
}
