using System.Linq;
using Engine.Objects;
using Roded.Advertising.Helpers;
using Roded.Advertising.Initialization;
using Roded.Configurations;
using Roded.Hardware;
using Roded.Initialization;
using Roded.Networking;
using Roded.RodedNetwork.Creatives;
using Roded.RodedNetwork.Distribution;
using Roded.RodedNetwork.Drawer;
using Roded.Services;
using Roded.UserData;

namespace Roded.RodedNetwork;

/// <summary>
/// Asks which other games their maker has. Only when there are some do the drawer, the popup and its button begin; advertising begins in any
/// case, after them.
/// </summary>
public sealed class RodedNetworkCrossPromotionInitializer : ModuleInitializer<RodedNetworkCrossPromotionSettings>
{
    [Authored, Needed]
    private RodedNetworkInitializer m_RodedNetworkInitializer;

    [Authored, Needed]
    private AdvertisementHelperInitializer m_AdvertisementHelperInitializer;

    [Authored, Needed]
    private CrossPromoInitializer _crossPromoInitializer;

    /// <summary>The modules that need advertising to be ready.</summary>
    [Authored]
    private ModuleInitializer[] m_CrossPromoInitializers = [];

    private RodedNetworkCreativesConfiguration _creativesConfiguration;

    protected override bool IsEnabled
        => base.IsEnabled && !(IfAlive(Settings) is { DisabledOnLowEnd: true } settings && CoreServices.Get<IHardwareService>() is { } hardware && hardware.SystemMemorySize <= (int)settings.UnSupportedMemory);

    protected override void InitializeModule()
    {
        ICrossPromotionService service = new CrossPromotionService();
        service.Initialize();
        CoreServices.Set(service);
        if (RodedInternetReachability.Instance is { } reachability)
        {
            reachability.ReachabilityChanged += LoadCreatives;
            LoadCreatives(reachability.IsInternetReachable);
        }
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => Alive(_creativesConfiguration);

    protected override void OnAssetDisabled()
    {
        base.OnAssetDisabled();
        _creativesConfiguration = null;
    }

    private void LoadCreatives(bool isReachable)
    {
        if (!isReachable || Alive(_creativesConfiguration))
        {
            return;
        }
        CrossPromoDrawer.IsStarting = true;
        _creativesConfiguration = DataAsset.Create<RodedNetworkCreativesConfiguration>();
        _creativesConfiguration.Updated += OnCreativesKnown;
        _creativesConfiguration.ErrorReceived += OnCreativesKnown;
        _creativesConfiguration.Load();
    }

    private void OnCreativesKnown(DynamicConfiguration configuration)
    {
        _creativesConfiguration.Updated -= OnCreativesKnown;
        _creativesConfiguration.ErrorReceived -= OnCreativesKnown;
        Sharing.SetServer(SharedData.Advertisements, RodedNetworkCreativesConfiguration.AppNames.Any() ? RodedNetworkSettings.Current.ContentAddress("") : "");
        if (RodedNetworkCreativesConfiguration.AppNames.Any())
        {
            RodedNetworkDistributionUtility.Updated += OnDistributionKnown;
            RodedNetworkDistributionUtility.LoadConfiguration();
        }
        else
        {
            CrossPromoDrawer.IsStarting = false;
            m_AdvertisementHelperInitializer.Initialize();
        }
    }

    private void OnDistributionKnown(DynamicConfiguration configuration)
    {
        RodedNetworkDistributionUtility.Updated -= OnDistributionKnown;
        // The others ask it where pictures lie, and how often the game was started.
        m_RodedNetworkInitializer.Initialize();
        _crossPromoInitializer.Initialize();
        CrossPromoDrawer.IsStarting = false;
        AdvertisementHelper.AdvertisementsReady += OnAdvertisementsReady;
        m_AdvertisementHelperInitializer.Initialize();
    }

    private void OnAdvertisementsReady()
    {
        AdvertisementHelper.AdvertisementsReady -= OnAdvertisementsReady;
        foreach (var module in m_CrossPromoInitializers)
        {
            module.Initialize();
        }
    }
}
