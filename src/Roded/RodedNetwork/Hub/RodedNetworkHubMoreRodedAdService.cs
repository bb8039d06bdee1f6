using System;
using System.Globalization;
using System.Linq;
using Engine.Assets;
using Engine.Objects;
using Roded.Advertising.Configurations;
using Roded.Advertising.Services;
using Roded.Advertising.Utilities;
using Roded.Debugging;

namespace Roded.RodedNetwork.Hub;

/// <summary>Makes the window of one popup and keeps it until it has been shown.</summary>
public sealed class RodedNetworkHubMoreRodedAdService
{
    private RodedNetworkHubMoreRoded m_RodedNetworkHubMoreRoded;
    private bool m_MoreRodedIsShowing;

    /// <summary>Raised when a game was touched.</summary>
    public event Action<UIIcon.IconMetadata> ButtonTapped;

    public event Action AdDismissed;

    public static RodedNetworkHubLayoutConfiguration LayoutConfiguration { get; } = new();

    public bool MoreRodedIsShowing => m_MoreRodedIsShowing;

    [AliveOrNull]
    public RodedNetworkHubMoreRoded MoreRodedHub => IfAlive(m_RodedNetworkHubMoreRoded);

    /// <summary>Whether all parts of the popup have loaded.</summary>
    public bool IsCached => MoreRodedHub is { IsCached: true };

    public void Cache(CachedAd ad)
    {
        ArgumentNullException.ThrowIfNull(ad);
        UnLoadPopup();
        m_RodedNetworkHubMoreRoded = SetupHubPopup(ad.AdEntry);
        if (MoreRodedHub is not { } window)
        {
            OnAdCacheFailed();
            return;
        }
        window.OnAdCacheSucceeded = OnAdCacheSucceeded;
        window.OnAdCacheFailed = OnAdCacheFailed;
        window.OnAdDismissed = OnAdDismissed;
        window.OnAdDisplayed = OnAdDisplayed;
        window.OnDownloadTapped = OnDownloadTapped;
        window.Cache(ad);
    }

    public void Show() => MoreRodedHub?.Show();

    public void UnLoadPopup()
    {
        if (MoreRodedHub is { } window)
        {
            window.CleanUpCallbacks();
            Life.Destroy(window.SceneObject);
        }
        Forget();
    }

    public void EnableTouches() => MoreRodedHub?.EnableTouches();

    public void DisableTouches() => MoreRodedHub?.DisableTouches();

    internal void Forget() => (m_RodedNetworkHubMoreRoded, m_MoreRodedIsShowing) = (null, false);

    /// <param name="path">With gaps for how the screen stands and for its shape: made for that, or else for the one next to a square.</param>
    [AliveOrNull]
    internal static T Load<T>(string path) where T : SceneComponent
    {
        var (stands, widest) = RodedNetworkHardwareSettings.IsPortrait ? ("Portrait", ePlayerAspect._3x4) : ("Landscape", ePlayerAspect._4x3);
        var template = new[] { RodedNetworkHardwareSettings.PlayerAspect, widest }
            .Select(aspect => Resources.Load<SceneObject>(string.Format(CultureInfo.InvariantCulture, path, stands, aspect))).FirstOrDefault(Alive);
        if (!Alive(template))
        {
            Devorni.LogError($"The popup with other games lacks \"{path}\".");
            return null;
        }
        return template.GetComponent<T>();
    }

    private static RodedNetworkHubMoreRoded SetupHubPopup(AdConfig.AdEntry entry)
        => Load<RodedNetworkHubMoreRoded>(entry.AdType() == AdConfig.AdType.HubButton || RodedNetworkHardwareSettings.IsPortrait ? "Prefabs/Hub/{0}/{1}/RodedNetworkHubMoreRoded" : "Prefabs/Hub/{0}/{1}/RodedNetworkHubMoreRoded_VideoAd") is { } window
            ? Life.Instantiate(window) : null;

    private void OnAdDisplayed()
    {
        m_MoreRodedIsShowing = true;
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
        var window = m_RodedNetworkHubMoreRoded;
        m_MoreRodedIsShowing = false;
        Guard.Raise(AdDismissed);
        // A listener may have opened the next window already.
        if (m_RodedNetworkHubMoreRoded == window)
        {
            UnLoadPopup();
        }
    }

    private void OnDownloadTapped(UIIcon.IconMetadata icon)
    {
        DisableTouches();
        Guard.Raise(ButtonTapped, icon);
    }
}
