using System;
using System.Collections.Generic;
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
    private static RodedNetworkHubAgeGate m_AgeGate;

    public static event Action OnAgeGateSuccess;

    /// <summary>Without success.</summary>
    public static event Action OnAgeGateClosed;

    /// <summary>A grown-up has answered while this popup was open, and isn't asked again before it closes.</summary>
    public static bool SuppressExitGate { get; set; }

    internal static bool IsGateOpen => m_AgeGate is not null;

    internal static void OnTapped(RodedNetworkHubMoreRodedAdService popup, UIIcon.IconMetadata icon)
    {
        var ad = popup.Ad;
        ad.TappedIcon = icon;
        var position = Text(icon.AppPosition);
        UserActivity.AddToHubTelemery(UserActivity.AppPosition, position);
        if (popup == s_hubButton)
        {
            UserActivity.AddHubButtonAppTappedPosition(position);
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.ParentPositionNumber, position);
        }
        OnDownloadButtonFired(popup);
    }

    private static void OnDownloadButtonFired(RodedNetworkHubMoreRodedAdService popup)
    {
        popup.Ad.NbDownloadTapped++;
        UserActivity.TapCTAVNHub();
        if (SuppressExitGate)
        {
            popup.EnableTouches();
            OpenProductStorePage(popup.Ad);
            return;
        }
        // The gate shows what it leads to.
        if (m_AgeGate is not null || !Alive(popup.Ad.TappedIcon.IconTexture))
        {
            popup.EnableTouches();
            return;
        }
        var app = popup.Ad.TappedIcon.AppAcronym;
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.AppName, app);
        m_AgeGate = new RodedNetworkHubAgeGate();
        m_AgeGate.Show(popup.Ad, result => AgeGateClosed(popup, result), popup.Ad.TappedIcon.IconTexture, RodedNetworkCreativesConfiguration.GetAppMetadata(app)?.EndCardText ?? app);
    }

    private static void AgeGateClosed(RodedNetworkHubMoreRodedAdService popup, AgeGateChallengeResult result)
    {
        popup.EnableTouches();
        if (result == AgeGateChallengeResult.Success && popup.Ad is { } ad)
        {
            OpenProductStorePage(ad);
            Guard.Raise(OnAgeGateSuccess);
        }
        else
        {
            Guard.Raise(OnAgeGateClosed);
        }
        m_AgeGate = null;
    }

    private static void OpenProductStorePage(CachedAd ad)
    {
        var app = RodedNetworkCreativesConfiguration.GetAppMetadata(ad.TappedIcon.AppAcronym) ?? ad.App;
        var url = app?.Url ?? "";
        var isPopup = ad.Layout.Name != eLayout.LargeIcons;
        var kind = UserActivity.GetValueForKey(UserActivity.StoreActionType);
        var prefix = RodedNetworkService.CampaignTokenPrefix;
        prefix = url.Length > 0 ? prefix.Replace("VN", "DD", StringComparison.Ordinal) : prefix;
        var user = RodedNetworkService.User;
        var campaign = string.Create(CultureInfo.InvariantCulture, $"{prefix}_{user?.PlayerTierByLocale}_{user?.PlayerSpendingTier}_{kind}_{(isPopup ? "Int" : "But")}_{ad.AdEntry.EntryPoint}");
        UserActivity.PromptStore(campaign);
        if (url.Length > 0)
        {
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

    /// <summary>Whatever a catalogue names: only pages that nobody can change on their way.</summary>
    public static void OpenExternalURL(string url) => AppDistributor.OpenUrl(url);

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
