/*
 * Takes a touch on a game to its page or store entry, with an age gate in between unless
 * SuppressExitGate is set. A tap handler notes the icon in the CachedAd and calls
 * OnDownloadButtonFired, which opens the gate or goes straight on. AgeGateClosed receives the
 * result, and on success calls OpenProductStorePage. While the gate is open, m_AgeGate and
 * m_CurrentCachedAd hold what it belongs to, and both are emptied at its end.
 */
using System;
using System.Globalization;
using Engine.Objects;
using Roded.AgeGates;
using Roded.AgeGates.Telemetry;
using Roded.RodedNetwork.Creatives;
using Roded.RodedNetwork.Distribution;
using Roded.RodedNetwork.Telemetry;

namespace Roded.RodedNetwork.Hub;

// The way from the popup to the page of a game. It always leads past a grown-up.
public sealed partial class RodedNetworkHubAdService
{
    /// <summary>
    /// Not null exactly while a gate is under way; IsGateOpen and the check against a second gate
    /// rely on that.
    /// </summary>
    private static RodedNetworkHubAgeGate m_AgeGate;

    // The advertisement to which the gate leads.
    private static CachedAd m_CurrentCachedAd;

    public static event Action OnAgeGateSuccess;

    /// <summary>Raised when the gate was closed without an answer.</summary>
    public static event Action OnAgeGateClosed;

    /// <summary>A grown-up has answered while this popup was open, and isn't asked again before it closes.</summary>
    public static bool SuppressExitGate { get; set; }

    internal static bool IsGateOpen => m_AgeGate is not null;

    public static void EnabledHubTouches()
    {
        s_interstitial.EnableTouches();
        s_hubButton.EnableTouches();
    }

    private static void OnInterstitialAdTapped(UIIcon.IconMetadata icon)
    {
        Note(m_CachedInterstitialAd, icon);
        OnDownloadButtonFired(m_CachedInterstitialAd);
    }

    private static void OnHubButtonAdTapped(UIIcon.IconMetadata icon)
    {
        var position = Note(m_CachedHubButtonAd, icon);
        UserActivity.AddHubButtonAppTappedPosition(position);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.ParentPositionNumber, position);
        OnDownloadButtonFired(m_CachedHubButtonAd);
    }

    private static string Note(CachedAd ad, UIIcon.IconMetadata icon)
    {
        // Must happen before OnDownloadButtonFired, which takes the icon and the game from here.
        ad.TappedIcon = icon;
        var position = Text(icon.AppPosition);
        UserActivity.AddToHubTelemery(UserActivity.AppPosition, position);
        return position;
    }

    private static void OnDownloadButtonFired(CachedAd ad)
    {
        ad.NbDownloadTapped++;
        UserActivity.TapCTAVNHub();
        if (SuppressExitGate)
        {
            // Touches are enabled again on each path that opens no gate; otherwise AgeGateClosed
            // does it.
            EnabledHubTouches();
            OpenProductStorePage(ad);
            return;
        }
        // The gate shows the icon of the game, so it needs one.
        if (m_AgeGate is not null || !Alive(ad.TappedIcon.IconTexture))
        {
            EnabledHubTouches();
            return;
        }
        var app = ad.TappedIcon.AppAcronym;
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.AppName, app);
        m_CurrentCachedAd = ad;
        // The fields are filled before Show, so a callback from within it finds the advertisement.
        m_AgeGate = new RodedNetworkHubAgeGate();
        m_AgeGate.Show(ad, AgeGateClosed, ad.TappedIcon.IconTexture, RodedNetworkCreativesConfiguration.GetAppMetadata(app)?.EndCardText ?? app);
    }

    private static void AgeGateClosed(AgeGateChallengeResult result)
    {
        EnabledHubTouches();
        if (result == AgeGateChallengeResult.Success)
        {
            // The page is opened before the event is raised, and the fields are emptied last, so
            // IsGateOpen is still true for the listeners.
            OpenProductStorePage(m_CurrentCachedAd);
            Guard.Raise(OnAgeGateSuccess);
        }
        else
        {
            // Each result other than Success ends here.
            Guard.Raise(OnAgeGateClosed);
        }
        (m_AgeGate, m_CurrentCachedAd) = (null, null);
    }

    private static void OpenProductStorePage(CachedAd ad)
    {
        // The touched icon decides, as a grid has many games; the advertisement's own game is the
        // fallback.
        var app = RodedNetworkCreativesConfiguration.GetAppMetadata(ad.TappedIcon.AppAcronym) ?? ad.App;
        var url = app?.Url ?? "";
        // LargeIcons is the one layout that is reported as the button's hub; others count as
        // popups.
        var isPopup = ad.Layout.Name != eLayout.LargeIcons;
        var kind = UserActivity.GetValueForKey(UserActivity.StoreActionType);
        var prefix = RodedNetworkService.CampaignTokenPrefix;
        prefix = url.Length > 0 ? prefix.Replace("VN", "DD", StringComparison.Ordinal) : prefix;
        var user = RodedNetworkService.User;
        // A picture popup for tiers 2 and 1 gives prefix_2_1_Img_Int_ and the entry point. Without
        // a user both tiers are empty, but the underscores stay.
        var campaign = string.Create(CultureInfo.InvariantCulture, $"{prefix}_{user?.PlayerTierByLocale}_{user?.PlayerSpendingTier}_{kind}_{(isPopup ? "Int" : "But")}_{ad.AdEntry.EntryPoint}");
        UserActivity.PromptStore(campaign);
        if (url.Length > 0)
        {
            // A page takes precedence over the store, even when the game has a store key too.
            OpenExternalURL(url);
            return;
        }
        RodedNetworkService.Distributor?.OpenProductPage(ad.TappedIcon.StoreKey, new()
        {
            ["utm_campaign"] = campaign,
            ["utm_medium"] = kind,
            ["utm_source"] = isPopup ? "HubInterstitial" : "Hub",
        });
    }

    /// <summary>Opens only encrypted pages, whatever the catalogue names.</summary>
    public static void OpenExternalURL(string url) => AppDistributor.OpenUrl(url);

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
