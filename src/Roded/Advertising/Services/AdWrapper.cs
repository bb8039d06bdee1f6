using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Advertising.Configurations;
using Roded.Advertising.Debugging;
using Roded.Advertising.Helpers;
using Roded.Advertising.Initialization;
using Roded.Advertising.Utilities;
using Roded.Analytics;
using Roded.Configurations;
using Roded.Networking;
using Roded.RodedNetwork;
using Roded.Saving;

namespace Roded.Advertising.Services;

/// <summary>
/// A service that has something to show. It knows the places of its configuration and says whether one may be used now; how things
/// are loaded and shown is up to the handler that a subclass makes.
/// </summary>
public abstract partial class AdWrapper
{
    private readonly Dictionary<string, double> m_LocationTimer = [];
    private readonly Dictionary<AdConfig.AdEntry, eCacheStatus> m_CacheMap = [];

    private string FIRST_LAUNCH_KEY = "";
    private string m_ModuleKey = nameof(AdWrapper);
    private AdWrapperConfiguration m_Configuration;
    private double m_InitializationTime;
    private bool m_IsFirstLaunch = true;
    private bool m_IsInitialized;
    private bool m_IsAdFeaturesInitialized;
    private bool m_IsUpdatedFromServer;
    private AdConfig.AdEntry m_CachedAd = AdConfig.AdEntry.Empty;
    private AdRewardInfo m_RewardInfo;
    private MasterKey m_MasterKey;

    public enum eCacheStatus
    {
        UNKNOWN = 0,
        SUCCESS = 1,
        FAILED = 2,
    }

    public enum eSDKType
    {
        CrossPromo = 0,
        ThirdParty = 1,
    }

    /// <summary>Null until it was made.</summary>
    public AdWrapperConfiguration Configuration => m_Configuration;

    public bool Initialized => m_IsInitialized;

    public AdRewardInfo AdRewardInfo => m_RewardInfo;

    /// <summary>Null before <see cref="LoadMasterKey"/>.</summary>
    public MasterKey MasterKey => m_MasterKey;

    public bool IsSdkKeyValid => IsValidSDKKey();

    /// <summary>The advertisement that was loaded last.</summary>
    public AdConfig.AdEntry CachedAd => m_CachedAd;

    /// <summary>A new handler.</summary>
    public AdHandler CurrentInstance
    {
        get
        {
            CreateInstance();
            return m_CurrentAdHandler;
        }
    }

    /// <summary>Set by a subclass when its source of advertisements has started.</summary>
    public bool m_IsAdFeaturesIntialized { get => m_IsAdFeaturesInitialized; set => m_IsAdFeaturesInitialized = value; }

    /// <summary>The handler that is loading or showing now.</summary>
    protected AdHandler m_CurrentAdHandler { get; set; }

    protected bool IsUpdatedFromServer => m_IsUpdatedFromServer;

    private static bool IsOnline => RodedInternetReachability.Instance is { IsInternetReachable: true };

    /// <summary>Joins the services under a name in capitals, once, and asks for its configuration.</summary>
    public static void RegisterService<T>(string moduleKey) where T : AdWrapper, new()
    {
        if (!AdvertisementHelper.CanRegisterService(moduleKey))
        {
            return;
        }
        var service = new T { m_ModuleKey = moduleKey };
        AdvertisementHelper.RegisterAdvertisement(service, moduleKey);
        service.OnWrapperLoaded();
        service.CreateConfiguration();
    }

    public static bool IsInitialized<T>() where T : AdWrapper => AdvertisementHelper.GetAdWrapper<T>() is { Initialized: true };

    /// <summary>Its configuration has come and the others may begin as well.</summary>
    public virtual void Initialize()
    {
        if (!m_IsInitialized && m_IsUpdatedFromServer)
        {
            RodedInternetReachability.Instance?.ReachabilityChanged += OnInternetStatusChanged;
            m_IsInitialized = true;
        }
    }

    /// <summary>Loads the best that there is for a place. The answer always comes.</summary>
    public void PreloadAdvertisement(string location, string locationPrefix, int attemptFrequency, Action<bool> callback)
    {
        var entries = Configuration.Enabled && IsOnline ? EntriesOf(location).FindAll(entry => FrequencyCheck(entry, attemptFrequency, location)) : [];
        if (entries.Count == 0 || CheckAdLoadStatus(entries) == true)
        {
            callback?.Invoke(entries.Count > 0);
            return;
        }
        entries.ForEach(static entry => UpdateMaxAdsTimeStamp(entry.AdType()));
        if (MaxAdsPerDayShown(entries))
        {
            callback?.Invoke(false);
            return;
        }
        HandlePreloadAdvertisement(entries, callback);
    }

    /// <inheritdoc cref="PreloadAdvertisement"/>
    public void PreLoadAdvertisement(string location, string locationPrefix, int attemptFrequency, Action<bool> callback)
        => PreloadAdvertisement(location, locationPrefix, attemptFrequency, callback);

    /// <summary>Loads the best of all that it has.</summary>
    public void PreloadService(Action<bool> callback)
    {
        var entries = Configuration.Enabled && IsOnline ? InOrder(Configuration.Locations.Where(static entry => entry.Enabled).DistinctBy(static entry => (entry.Id, entry.Type))) : [];
        if (entries.Count == 0 || CheckAdLoadStatus(entries) == true)
        {
            callback?.Invoke(entries.Count > 0);
            return;
        }
        HandlePreloadAdvertisement(entries, callback);
    }

    /// <summary>Shows something unless a rule forbids it.</summary>
    public virtual void ShowInterstitial(string location, string locationPrefix, float reward, int attemptFrequency, Action<bool> callback, bool ignoreTimers)
    {
        List<AdConfig.AdEntry> entries = [];
        var refused = CanShowInterstitial(location, locationPrefix, ref entries, attemptFrequency, ignoreTimers);
        TellEligibility(refused);
        if (refused != eShowInterstitialResult.SUCCESS)
        {
            AdvertisementConsole.LogMessage(AdvertisementConsole.eLevel.INFO, $"{m_ModuleKey} shows nothing at {location}: {Describe(refused)}");
            callback?.Invoke(false);
            return;
        }
        Show(InOrder(entries), reward, callback);
    }

    /// <summary>Shows an advertisement regardless of the rules.</summary>
    public virtual void ShowAd(string location, float reward, Action<bool> callback) => Show(EntriesOf(location), reward, callback);

    /// <summary>Loads everything it has anew.</summary>
    public virtual void RefreshCache()
    {
        foreach (var twin in m_CacheMap.Keys.GroupBy(static entry => (entry.Id, entry.Type)).SelectMany(static same => same.Skip(1)).ToList())
        {
            m_CacheMap.Remove(twin);
        }
        HandlePreloadAdvertisement(InOrder(m_CacheMap.Keys), null);
        IfAlive(m_CurrentAdHandler)?.CacheRefreshed += OnCacheRefreshCompleted;
    }

    public void TriggerTimedCleanUp() => IfAlive(m_CurrentAdHandler)?.StartTimedCleanUp();

    public void CleanHandlerInstance() => m_CurrentAdHandler = null;

    public eSDKType GetSDKType() => IsAdsSDK() ? eSDKType.ThirdParty : eSDKType.CrossPromo;

    /// <summary>Whether the service shows advertisements of others, and not only of our own games.</summary>
    public virtual bool IsAdsSDK() => true;

    /// <summary>Null for unknown; so with the others.</summary>
    protected virtual bool? IsInterstitialLoaded(AdConfig.AdEntry entry) => false;

    protected virtual bool? IsVideoAdLoaded(AdConfig.AdEntry entry) => false;

    protected virtual bool? IsRewardAdLoaded(AdConfig.AdEntry entry) => false;

    protected virtual bool? IsHubButtonAdLoaded(AdConfig.AdEntry entry) => false;

    protected virtual bool? IsInterstitialLoaded(string adUnit) => null;

    protected virtual bool? IsRewardAdLoaded(string adUnit) => null;

    protected virtual bool IsValidSDKKey() => false;

    /// <summary>Loads the signed list of what the service may show, if it needs one.</summary>
    protected virtual void LoadMasterKey()
    {
        if (m_MasterKey is null)
        {
            m_MasterKey = new MasterKey("MasterKeys/" + m_ModuleKey.ToLowerInvariant());
            m_MasterKey.Load(AdvertisementHelperSettings.SaltOf(m_ModuleKey));
        }
    }

    /// <summary>Sets <see cref="m_CurrentAdHandler"/>, as a rule by <see cref="GetHandlerInstance{T}"/>.</summary>
    protected abstract void CreateInstance();

    protected abstract DynamicConfiguration GetWrapperConfiguration();

    protected AdHandler GetHandlerInstance<T>() where T : AdHandler
    {
        if (!Alive(m_CurrentAdHandler))
        {
            // The handler finds out from the name of its object which service it belongs to.
            m_CurrentAdHandler = new SceneObject(m_ModuleKey.ToUpperInvariant() + AdHandler.HANDLER_PREFIX).AddComponent<T>();
        }
        return m_CurrentAdHandler;
    }

    /// <summary>To be called once a subclass has something to show.</summary>
    protected void SetInitComplete()
    {
        if (!Configuration.Enabled)
        {
            return;
        }
        AdvertisementHelper.UpdateReadyStatus();
        LoadAdIdsForCache();
        if (Configuration.PreloadOnInitialize)
        {
            PreloadService(null);
        }
        m_InitializationTime = AdUtils.GetUnixTimestamp();
    }

    protected virtual void LoadAdIdsForCache()
    {
        foreach (var entry in Configuration.Locations)
        {
            m_CacheMap[entry] = eCacheStatus.UNKNOWN;
        }
    }

    // Only the first session of an installation counts. After a new installation the player knows the game.
    protected virtual void OnWrapperLoaded()
    {
        FIRST_LAUNCH_KEY = m_ModuleKey + "_FirstLaunch";
        m_IsFirstLaunch = (SaveManager.Existing?.Load(FIRST_LAUNCH_KEY, true) ?? true) && RodedNetworkTracking.Current is not { TotalNbInstall: > 1 };
        SaveManager.Existing?.Save(FIRST_LAUNCH_KEY, false);
    }

    protected virtual void CreateConfiguration()
    {
        if (!Alive(m_Configuration) && GetWrapperConfiguration() is AdWrapperConfiguration configuration)
        {
            // The callback may run before Load returns, and needs this field.
            m_Configuration = configuration;
            configuration.ServerResponseReceived += OnResponseReceivedFromServer;
            configuration.Load();
        }
    }

    protected virtual void OnResponseReceivedFromServer(DynamicConfiguration configuration)
    {
        m_IsUpdatedFromServer = true;
        if (AdvertisementHelper.Initialized)
        {
            AdvertisementHelper.InitializeServices();
        }
    }

    protected virtual void HandlePreloadAdvertisement(IReadOnlyList<AdConfig.AdEntry> entries, Action<bool> callback)
    {
        if (IfAlive(m_CurrentAdHandler) is { IsShowing: true })
        {
            // Loading another advertisement now would close the one that a child is looking at.
            callback?.Invoke(false);
            return;
        }
        BeginCycle().ManagePreloadAd(entries, callback, OnCacheSuccess);
    }

    protected virtual void HandleAd(IReadOnlyList<AdConfig.AdEntry> entries, Action<bool> callback)
    {
        if (Configuration.PreloadRequired)
        {
            BeginCycle().ManageAd(entries, callback, Configuration.TestModeEnabled);
        }
        else
        {
            BeginCycle().ManagePreloadAd(entries, isLoaded =>
            {
                if (isLoaded)
                {
                    BeginCycle().ManageAd(entries, callback, Configuration.TestModeEnabled);
                }
                else
                {
                    callback?.Invoke(false);
                }
            }, null);
        }
        foreach (var entry in entries.Where(entry => !Configuration.IgnoreTimeLocations.Contains(entry.Location)))
        {
            m_LocationTimer[entry.Location] = AdUtils.GetUnixTimestamp();
        }
    }

    /// <summary>Whether all of them are loaded; null when nobody knows.</summary>
    protected bool? CheckAdLoadStatus(IReadOnlyList<AdConfig.AdEntry> entries)
    {
        bool? isLoaded = null;
        foreach (var entry in entries)
        {
            isLoaded = entry.AdType() switch
            {
                AdConfig.AdType.Interstitial => IsInterstitialLoaded(entry),
                AdConfig.AdType.Video => IsVideoAdLoaded(entry),
                AdConfig.AdType.Reward => IsRewardAdLoaded(entry),
                AdConfig.AdType.HubButton => IsHubButtonAdLoaded(entry),
                _ => isLoaded,
            };
            if (isLoaded == false)
            {
                break;
            }
        }
        return isLoaded;
    }

    private static List<AdConfig.AdEntry> InOrder(IEnumerable<AdConfig.AdEntry> entries) => [.. entries.OrderBy(static entry => entry.Priority)];

    private static void TellEligibility(eShowInterstitialResult refused)
        => RodedTelemetry.SetUserProperty("AD_INTERSTITIAL_ELIGIBLE", ((refused & (eShowInterstitialResult.FIRST_LAUNCH_CHECK_FAILED
            | eShowInterstitialResult.SHOW_MINUTES_BEFORE_FIRST_AD_FAILED | eShowInterstitialResult.FREQUENCY_CHECK_FAILED)) == 0).ToString());

    private void Show(List<AdConfig.AdEntry> entries, float reward, Action<bool> callback)
    {
        (m_RewardInfo ??= new AdRewardInfo()).Amount = reward;
        AdvertisementHelper.MoveToNextService();
        // Entries that aren't loaded are left out, so that one that is loaded can show.
        var loaded = Configuration.PreloadRequired ? entries.FindAll(entry => CheckAdLoadStatus([entry]) != false) : entries;
        if (loaded.Count == 0 && entries.Count > 0)
        {
            foreach (var entry in entries)
            {
                AdvertisementTelemetry.Log(new(AdHandler.AD_DISPLAY_REQUEST, entry, m_ModuleKey.ToUpperInvariant(), includeMediationData: true, ""), AdHandler.ERROR_CODE, "NO_AD_CACHED");
            }
            AdvertisementConsole.LogMessage(AdvertisementConsole.eLevel.INFO, $"{m_ModuleKey} shows nothing: it has loaded nothing for {entries[0].Location}");
            callback?.Invoke(false);
            return;
        }
        HandleAd(loaded, callback);
    }

    private List<AdConfig.AdEntry> EntriesOf(string location) => InOrder(Configuration.Locations.Where(entry => entry.Enabled && entry.Location == location));

    // A handler that is still loading would take the answers to the next request for its own.
    private AdHandler BeginCycle()
    {
        IfAlive(m_CurrentAdHandler)?.CleanUpHandler();
        CleanHandlerInstance();
        return CurrentInstance;
    }

    private void OnCacheSuccess(AdConfig.AdEntry entry) => m_CachedAd = entry;

    private void OnCacheRefreshCompleted(AdConfig.AdEntry entry, eCacheStatus status) => m_CacheMap[entry] = status;

    private void OnInternetStatusChanged(bool isReachable)
    {
        if (isReachable)
        {
            CreateConfiguration();
        }
    }
}
