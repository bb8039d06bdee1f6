using System.Linq;
using Engine.Objects;
using Roded.Advertising.Configurations;
using Roded.Advertising.Services;
using Roded.Advertising.Utilities;
using Roded.Configurations;
using Roded.Services;

namespace Roded.RodedNetwork.Hub;

/// <summary>Lets the popup with the maker's other games take part in advertising.</summary>
public sealed class RodedNetworkHubWrapper : AdWrapper
{
    public const string MODULE_KEY = "CROSSPROMO";

    /// <summary>What has opened the popup: a place of the game, or a button.</summary>
    public enum eHubTrigger
    {
        NONE = 0,
        AUTOMATIC = 1,
        HUB_BUTTON_TAPPED = 2,
    }

    public static eHubTrigger HubTrigger { get; set; }

    public static void Load() => RegisterService<RodedNetworkHubWrapper>(MODULE_KEY);

    public override void Initialize()
    {
        base.Initialize();
        if (m_IsAdFeaturesIntialized || !IsUpdatedFromServer || !Configuration.Enabled)
        {
            return;
        }
        m_IsAdFeaturesIntialized = true;
        RodedNetworkHubAdService.OnIntialized += OnSDKInitializeComplete;
        CoreServices.Set(new RodedNetworkHubAdService());
    }

    public override bool IsAdsSDK() => IfAlive(Configuration)?.Locations.Any(static entry => entry.Enabled && entry.AdType() == AdConfig.AdType.Reward) ?? false;

    protected override bool? IsInterstitialLoaded(AdConfig.AdEntry entry) => RodedNetworkHubAdService.IsInterstitialAdCached(entry);

    protected override bool? IsVideoAdLoaded(AdConfig.AdEntry entry) => RodedNetworkHubAdService.IsInterstitialAdCached(entry);

    protected override bool? IsHubButtonAdLoaded(AdConfig.AdEntry entry) => RodedNetworkHubAdService.IsHubButtonAdCached(entry);

    protected override void CreateInstance() => m_CurrentAdHandler = GetHandlerInstance<RodedNetworkHubAdHandler>();

    protected override DynamicConfiguration GetWrapperConfiguration() => DataAsset.Create<RodedNetworkHubConfiguration>();

    private void OnSDKInitializeComplete()
    {
        RodedNetworkHubAdService.OnIntialized -= OnSDKInitializeComplete;
        SetInitComplete();
    }

    [Engine.Frame.StartHook(Engine.Frame.StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => HubTrigger = eHubTrigger.NONE;
}
