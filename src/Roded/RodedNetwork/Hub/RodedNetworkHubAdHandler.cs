/*
 * Links the general advertising flow to the popup service, for popups that come by themselves and
 * for those behind a button. Load calls pass the current entry to the service, and CallService
 * asks it to play what is ready. The service answers through the static HubAdStatusUpdated, whose
 * statuses are turned here into the base class's results. On the way, opening and closing are
 * written to telemetry and the audio is paused and resumed.
 */
using System.Globalization;
using Roded.AgeGates.Telemetry;
using Roded.Advertising.Configurations;
using Roded.Advertising.Services;
using Roded.RodedNetwork.Telemetry;

namespace Roded.RodedNetwork.Hub;

/// <summary>Gets one popup ready, or shows it, and tells how that went.</summary>
public sealed class RodedNetworkHubAdHandler : AdHandler
{
    private bool IsHubButton => m_AdType == AdConfig.AdType.HubButton;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The event is static and would keep this handler alive and called, so OnDisabled must
        // remove it.
        RodedNetworkHubAdService.HubAdStatusUpdated += OnAdStatusReceived;
    }

    protected override void OnDisabled()
    {
        RodedNetworkHubAdService.HubAdStatusUpdated -= OnAdStatusReceived;
        base.OnDisabled();
    }

    protected override void LoadInterstitialAd(string id) => RodedNetworkHubAdService.CacheInterstitialAd(m_AdBeingProcessed);

    /// <summary>
    /// Videos and interstitials share one cache slot, so loading one replaces the other. The id
    /// isn't used; the service works from the entry.
    /// </summary>
    protected override void LoadVideoAd(string id) => RodedNetworkHubAdService.CacheInterstitialAd(m_AdBeingProcessed);

    protected override void LoadHubButtonAd(string id) => RodedNetworkHubAdService.CacheHubButtonAd(m_AdBeingProcessed);

    protected override void CallService()
    {
        base.CallService();
        if (IsHubButton)
        {
            UserActivity.AddToHubTelemery(UserActivity.OpenReason, "Player");
            RodedNetworkHubAdService.PlayHubButtonAd();
            return;
        }
        // The trigger and the reasons are set before playing, since a popup that isn't ready
        // reports its failure within the call.
        RodedNetworkHubWrapper.HubTrigger = RodedNetworkHubWrapper.eHubTrigger.AUTOMATIC;
        UserActivity.AddToHubTelemery(UserActivity.OpenReason, "Automatic");
        UserActivity.AddToHubTelemery(UserActivity.IconButtonTapped, "Automatic");
        RodedNetworkHubAdService.PlayInterstitialAd();
    }

    protected override void OnCallbackReceived(AdStatusListener listener)
    {
        if (listener?.Status == AdvertisementServiceStatus.AdCacheTimedOut)
        {
            // The popup may still come, but nobody waits for it any more.
            if (IsHubButton)
            {
                // Clearing comes before the base class reacts, so the late popup is already
                // unloaded by then.
                RodedNetworkHubAdService.ClearHubButtonAdCache();
            }
            else
            {
                RodedNetworkHubAdService.ClearInterstitialAdCache();
            }
        }
        base.OnCallbackReceived(listener);
    }

    private void OnAdStatusReceived(AdvertisementServiceStatus status)
    {
        // Statuses without a case are ignored. A click is just passed on to the listener, and
        // doesn't end the advertisement.
        switch (status)
        {
            case AdvertisementServiceStatus.AdDisplayed:
                OnDisplayed();
                break;
            case AdvertisementServiceStatus.AdDismissed:
                OnDismissed();
                break;
            case AdvertisementServiceStatus.AdDisplayFailed:
                AdShowFailed(AdRewardInfo.RewardResult.None);
                break;
            case AdvertisementServiceStatus.AdClickedByUser:
                m_Listener.SendServiceStatus(status);
                break;
            case AdvertisementServiceStatus.AdCacheSucess:
                CacheSuccess("");
                break;
            case AdvertisementServiceStatus.AdCacheFailed:
                CacheFailed("");
                break;
        }
    }

    private void OnDisplayed()
    {
        // A location of "MenuHubButton" becomes "Menu", and plain "HubButton" becomes empty.
        var place = m_AdBeingProcessed.Location.Replace(RodedNetworkHubAdService.HubButton, "", System.StringComparison.Ordinal);
        UserActivity.AddToHubTelemery(UserActivity.EntryPoint, m_AdBeingProcessed.EntryPoint);
        UserActivity.AddToHubTelemery(UserActivity.EntryPointDetails, place);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPoint, m_AdBeingProcessed.EntryPoint);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPointDetails, place);
        PauseAudio();
        m_Listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayed);
        if (IsHubButton)
        {
            UserActivity.OpenHub();
            return;
        }
        UserActivity.OpenInterstitial();
        // Set here for popups that come by themselves; for the button, the position of the touched
        // icon is used instead when it is tapped.
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.ParentPositionNumber, UserActivity.GetCurrentSessionInterstitialCount());
    }

    private void OnDismissed()
    {
        UnPauseAudio();
        // These values must be in place before the session is closed below. The service has
        // already added the number of taps before it sent this status.
        UserActivity.AddToHubTelemery(UserActivity.ConnectionStatus, RodedNetworkTelemetry.ConnectionStatus);
        UserActivity.AddToHubTelemery(UserActivity.ConnectionType, RodedNetworkTelemetry.ConnectionType);
        UserActivity.AddToHubTelemery(UserActivity.TotalDuration, GetAdDuration().ToString(CultureInfo.InvariantCulture));
        if (IsHubButton)
        {
            UserActivity.CloseHub();
        }
        else
        {
            UserActivity.CloseInterstitial();
        }
        // Cleared after closing, so that the next popup doesn't inherit the properties of this
        // one.
        AgeGateTelemetry.ClearAgeGateTelemetry();
        // The popup counts as shown successfully, but gives no reward.
        AdShowSuccess(AdRewardInfo.RewardResult.None);
    }
}
