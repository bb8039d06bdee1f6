/*
 * Passes a press on to the manager and then cancels the touches still under way; while an
 * advertisement is about to be shown, the press is ignored.
 */
using Roded.Advertising.Helpers;
using Roded.Touches;
using Roded.UI.Components;

namespace Roded.RodedNetwork.HubButton;

/// <summary>Opens the popup with the maker's other games.</summary>
public sealed class RodedNetworkHubButtonUI : UIButton
{
    public override void OnButtonFire()
    {
        if (AdvertisementHelper.IsAttemptingToShowAd)
        {
            return;
        }
        base.OnButtonFire();
        RodedNetworkHubButtonManager.Existing?.OpenRodedNetworkHub();
        TouchManager.Existing?.CancelAllTouches();
    }
}
