using System.Globalization;
using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Roded.Advertising.Configurations;
using Roded.Advertising.Services;
using Roded.Advertising.Utilities;
using Roded.Debugging;

namespace Roded.RodedNetwork.Hub;

/// <summary>Makes one popup and keeps it until it has been shown.</summary>
public sealed class RodedNetworkHubMoreRodedAdService
{
    public static RodedNetworkHubLayoutConfiguration LayoutConfiguration { get; } = new();

    /// <summary>What it is about; null without a popup.</summary>
    public CachedAd Ad { get; private set; }

    public bool MoreRodedIsShowing { get; private set; }

    [AliveOrNull]
    public RodedNetworkHubMoreRoded MoreRodedHub { get; private set; }

    public bool IsCached => Alive(MoreRodedHub) && MoreRodedHub.IsCached;

    public void Cache(CachedAd ad)
    {
        UnLoadPopup();
        Ad = ad;
        MoreRodedHub = SetupHubPopup(ad.AdEntry);
        if (!Alive(MoreRodedHub))
        {
            OnAdCacheFailed();
            return;
        }
        MoreRodedHub.OnAdCacheSucceeded = OnAdCacheSucceeded;
        MoreRodedHub.OnAdCacheFailed = OnAdCacheFailed;
        MoreRodedHub.OnAdDismissed = OnAdDismissed;
        MoreRodedHub.OnAdDisplayed = OnAdDisplayed;
        MoreRodedHub.OnDownloadTapped = OnDownloadTapped;
        MoreRodedHub.Cache(ad);
    }

    public void Show() => MoreRodedHub?.Show();

    public void UnLoadPopup()
    {
        if (Alive(MoreRodedHub))
        {
            MoreRodedHub.CleanUp();
            Life.Destroy(MoreRodedHub.SceneObject);
        }
        Ad?.Clear();
        Forget();
    }

    public void EnableTouches() => MoreRodedHub?.EnableTouches();

    public void DisableTouches() => MoreRodedHub?.DisableTouches();

    internal void Forget() => (MoreRodedHub, Ad, MoreRodedIsShowing) = (null, null, false);

    // Made for the shape of the screen, or else for the narrowest.
    [AliveOrNull]
    internal static T Load<T>(string path, string name) where T : SceneComponent
    {
        var template = new[] { RodedNetworkHardwareSettings.PlayerAspect, ePlayerAspect._4x3 }
            .Select(aspect => Resources.Load<SceneObject>(string.Format(CultureInfo.InvariantCulture, path, aspect) + name)).FirstOrDefault(Alive);
        if (!Alive(template))
        {
            Devorni.LogError($"There is no \"{name}\" for the popup with other games.");
            return null;
        }
        return template.GetComponent<T>();
    }

    private static RodedNetworkHubMoreRoded SetupHubPopup(AdConfig.AdEntry entry)
        => Load<RodedNetworkHubMoreRoded>("Prefabs/Hub/Landscape/{0}/", entry.AdType() == AdConfig.AdType.HubButton ? "RodedNetworkHubMoreRoded" : "RodedNetworkHubMoreRoded_VideoAd") is { } window
            ? Life.Instantiate(window) : null;

    private void OnAdDisplayed()
    {
        MoreRodedIsShowing = true;
        RodedNetworkHubAdService.SendStatus(AdvertisementServiceStatus.AdDisplayed);
    }

    private void OnAdCacheSucceeded() => RodedNetworkHubAdService.SendStatus(AdvertisementServiceStatus.AdCacheSucess);

    private void OnAdCacheFailed()
    {
        UnLoadPopup();
        RodedNetworkHubAdService.SendStatus(AdvertisementServiceStatus.AdCacheFailed);
    }

    private void OnAdDismissed()
    {
        var ad = Ad;
        MoreRodedIsShowing = false;
        RodedNetworkHubAdService.OnDismissed(this, ad);
        // Whoever heard of it may have asked for the next one already.
        if (Ad == ad)
        {
            UnLoadPopup();
        }
    }

    private void OnDownloadTapped(UIIcon.IconMetadata icon)
    {
        DisableTouches();
        RodedNetworkHubAdService.OnTapped(this, icon);
    }
}
