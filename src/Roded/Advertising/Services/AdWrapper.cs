using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Advertisements.Telemetry;
using Roded.Advertising.Configurations;
using Roded.Advertising.Debugging;
using Roded.Advertising.Helpers;
using Roded.Analytics;
using Roded.Configurations;
using Roded.Networking;
using Roded.Ntp;
using Roded.RodedNetwork;
using Roded.Saving;

namespace Roded.Advertising.Services;

/// <summary>Everything that can forbid a showing.</summary>
[Flags]
public enum eShowInterstitialResult
{
    SUCCESS = 0,
    ADVERTISEMENT_DISABLED = 1,
    INTERNET_UNREACHABLE = 2,
    FIRST_LAUNCH_CHECK_FAILED = 4,
    SHOW_MINUTES_BEFORE_FIRST_AD_FAILED = 8,
    NO_ADS_IN_LOCATION_ENABLED = 16,
    LOCATION_PREFIX_UNDEFINED = 32,
    PROMO_TOGGLE_DISABLED = 64,
    GLOBAL_TIMER_FAILED = 128,
    FREQUENCY_CHECK_FAILED = 256,
    AD_TIMER_FAILED = 512,
    REQUIRED_KEY_CHECK_FAILED = 1024,
    CONDITIONAL_LOCATION_SHOWN = 2048,
    MAX_ADS_SHOWN_TODAY = 4096,
    SESSION_PLAY_TIME_BEFORE_FIRST_AD_FAILED = 8192,
}

/// <summary>
/// A service that has something to show. It knows the places of its configuration and says whether one may be used now; how things
/// are loaded and shown is up to the handler that a subclass makes.
/// </summary>
public abstract class AdWrapper
{
    public const string FIRST_SHOWN_DAILY_AD = "FirstShownDailyAd";
    public const string ADS_SHOWN_TODAY_COUNT = "AdsShownTodayCount";

    private const int FULL_DAY = 24;
    private const string HubButton = "HubButton";

    private readonly Dictionary<string, DateTime> _locationTimer = [];
    private readonly HashSet<AdConfig.AdEntry> _cached = [];

    private bool _isFirstLaunch;
    private bool _isUpdatedFromServer;
    private DateTime _readyAt = DateTime.MinValue;

    // Each rule with the flag it raises. Those for the whole service all count; of those for its places the first that leaves none.
    private IEnumerable<(eShowInterstitialResult Flag, Func<string, bool> Refuses)> ServiceRules(bool ignoreTimers) =>
    [
        (eShowInterstitialResult.ADVERTISEMENT_DISABLED, _ => !Configuration.Enabled),
        (eShowInterstitialResult.INTERNET_UNREACHABLE, static _ => !IsOnline),
        (eShowInterstitialResult.FIRST_LAUNCH_CHECK_FAILED, location => _isFirstLaunch && !Configuration.InterstitialsFirstRun && !location.Contains(HubButton, StringComparison.Ordinal)),
        (eShowInterstitialResult.SHOW_MINUTES_BEFORE_FIRST_AD_FAILED, _ => !ignoreTimers && (PlayTimeTrackerEvents.PlayTimeTracking?.TotalPlaytime ?? 0) < Configuration.MinutesBeforeFirstAd),
        (eShowInterstitialResult.SESSION_PLAY_TIME_BEFORE_FIRST_AD_FAILED, _ => !ignoreTimers && SecondsSince(_readyAt) < Configuration.SecondsBeforeFirstAdForSession),
        (eShowInterstitialResult.GLOBAL_TIMER_FAILED, location => !ignoreTimers && !Configuration.IgnoreTimeLocations.Contains(location)
            && SecondsSince(AdvertisementHelper.LastShownTime) < AdvertisementHelper.Configuration.SecondsBetweenInterstitials),
    ];

    private IEnumerable<(eShowInterstitialResult Flag, Func<List<AdConfig.AdEntry>, IEnumerable<AdConfig.AdEntry>> Keep)> LocationRules(string prefix, int attempt) =>
    [
        (eShowInterstitialResult.NO_ADS_IN_LOCATION_ENABLED, static entries => entries),
        (eShowInterstitialResult.MAX_ADS_SHOWN_TODAY, static entries => MaxAdsPerDayShown(entries) ? [] : entries),
        (eShowInterstitialResult.LOCATION_PREFIX_UNDEFINED, entries => entries.Where(entry => prefix.Length == 0 || entry.LocationPrefix.Length == 0 || entry.LocationPrefix == prefix)),
        (eShowInterstitialResult.CONDITIONAL_LOCATION_SHOWN, entries => IsLeftOutByAnother() ? entries.Where(static entry => entry.IsWhiteListed) : entries),
        (eShowInterstitialResult.FREQUENCY_CHECK_FAILED, entries => entries.Where(entry => IsAttemptDue(entry, attempt))),
        (eShowInterstitialResult.AD_TIMER_FAILED, entries => entries.Where(IsPauseOver)),
        (eShowInterstitialResult.REQUIRED_KEY_CHECK_FAILED, static entries => entries.Where(static entry => entry.CheckRequiredKeys())),
    ];

    public string ModuleKey { get; private set; } = nameof(AdWrapper);

    public AdWrapperConfiguration Configuration { get; private set; }

    public bool Initialized { get; private set; }

    public AdRewardInfo AdRewardInfo { get; private set; }

    /// <summary>What was loaded last.</summary>
    public AdConfig.AdEntry CachedAd { get; private set; } = AdConfig.AdEntry.Empty;

    /// <summary>Shows what others sell. Ours only tell of our own games.</summary>
    public virtual bool IsAdsSDK => false;

    private static bool IsOnline => RodedInternetReachability.Instance is { IsInternetReachable: true };

    /// <summary>Joins the services under a name, once, and asks for its configuration.</summary>
    public static void RegisterService<T>(string moduleKey) where T : AdWrapper, new()
    {
        if (!AdvertisementHelper.CanRegisterService(moduleKey))
        {
            return;
        }
        var service = new T { ModuleKey = moduleKey };
        AdvertisementHelper.RegisterAdvertisement(service, moduleKey);
        service.NoteLaunch();
        service.Configuration = service.GetWrapperConfiguration();
        service.Configuration.ServerResponseReceived += service.OnResponseReceivedFromServer;
        service.Configuration.Load();
    }

    public eShowInterstitialResult CanShowInterstitial(string location, string locationPrefix, int attemptFrequency, bool ignoreTimers)
        => Judge(location, locationPrefix, attemptFrequency, ignoreTimers, out _);

    /// <summary>Loads the best that there is for a place. The answer always comes.</summary>
    public void PreloadAdvertisement(string location, int attemptFrequency, Action<bool> callback)
    {
        var entries = EntriesOf(location).Where(entry => IsAttemptDue(entry, attemptFrequency)).ToList();
        // Nothing is shown while the day's number is full, so only here another day can begin.
        entries.ForEach(static entry => UpdateMaxAdsTimeStamp(entry.Type));
        if (!Configuration.Enabled || !IsOnline || entries.Count == 0 || MaxAdsPerDayShown(entries))
        {
            callback?.Invoke(false);
            return;
        }
        if (entries.TrueForAll(_cached.Contains))
        {
            callback?.Invoke(true);
            return;
        }
        CreateInstance().Load(entries, callback);
    }

    public void PreloadService(Action<bool> callback)
    {
        var entries = Configuration.Locations.Where(static entry => entry.Enabled).DistinctBy(static entry => (entry.Id, entry.Type)).OrderBy(static entry => entry.Priority).ToList();
        if (!Configuration.Enabled || !IsOnline || entries.Count == 0)
        {
            callback?.Invoke(false);
            return;
        }
        CreateInstance().Load(entries, callback);
    }

    /// <summary>Loads everything it has anew.</summary>
    public void RefreshCache()
    {
        _cached.Clear();
        PreloadService(_ => AdvertisementHelper.GetAdServiceFromName(ModuleKey).Listener.RefreshRequested = false);
    }

    /// <summary>Shows something unless a rule forbids it.</summary>
    public void ShowInterstitial(string location, string locationPrefix, float reward, int attemptFrequency, Action<bool> callback)
    {
        var refused = Judge(location, locationPrefix, attemptFrequency, ignoreTimers: false, out var entries);
        TellEligibility(refused);
        if (refused != eShowInterstitialResult.SUCCESS)
        {
            AdvertisementConsole.LogMessage(AdvertisementConsole.eLevel.INFO, $"{ModuleKey} shows nothing at {location}: {refused}");
            callback?.Invoke(false);
            return;
        }
        Show(entries, reward, callback);
    }

    /// <summary>Shows something whatever the rules about pauses say.</summary>
    public void ShowAd(string location, float reward, Action<bool> callback) => Show(EntriesOf(location), reward, callback);

    /// <summary>Its configuration has come and the others are ready as well.</summary>
    public virtual void Initialize()
    {
        if (!Initialized && _isUpdatedFromServer)
        {
            Initialized = true;
            OnInitialized();
        }
    }

    /// <summary>Another day begins a day after the first that gave a reward.</summary>
    public static void UpdateMaxAdsTimeStamp(AdConfig.AdType type)
    {
        if (type != AdConfig.AdType.Reward || SaveManager.Existing is not { } saves)
        {
            return;
        }
        var now = (float)(ValidatedTime.UtcTime - DateTime.UnixEpoch).TotalSeconds;
        if (saves.Load(ADS_SHOWN_TODAY_COUNT, 0) == 0)
        {
            saves.Save(FIRST_SHOWN_DAILY_AD, now, allowICloud: true);
        }
        else if ((now - saves.Load(FIRST_SHOWN_DAILY_AD, now)) / 3600 >= FULL_DAY)
        {
            saves.Save(FIRST_SHOWN_DAILY_AD, now, allowICloud: true);
            saves.Save(ADS_SHOWN_TODAY_COUNT, 0, allowICloud: true);
        }
    }

    /// <summary>A new handler for one loading or one showing.</summary>
    protected abstract AdHandler CreateInstance();

    protected abstract AdWrapperConfiguration GetWrapperConfiguration();

    /// <summary>Its own start; it ends with <see cref="SetInitComplete"/>.</summary>
    protected virtual void OnInitialized() => SetInitComplete();

    protected T GetHandlerInstance<T>() where T : AdHandler
    {
        var handler = new SceneObject(ModuleKey.ToUpperInvariant() + AdHandler.HANDLER_PREFIX).AddComponent<T>();
        handler.Service = AdvertisementHelper.GetAdServiceFromName(ModuleKey);
        return handler;
    }

    protected void SetInitComplete()
    {
        if (!Configuration.Enabled)
        {
            return;
        }
        _readyAt = DateTime.UtcNow;
        AdvertisementHelper.UpdateReadyStatus();
        if (Configuration.PreloadOnInitialize)
        {
            PreloadService(null);
        }
    }

    internal void OnCached(AdConfig.AdEntry entry)
    {
        _cached.Add(entry);
        CachedAd = entry;
    }

    private void Show(List<AdConfig.AdEntry> entries, float reward, Action<bool> callback)
    {
        AdRewardInfo = new AdRewardInfo(entries.FirstOrDefault()?.CurrencyType ?? "", reward, "");
        if (entries.Count == 0)
        {
            callback?.Invoke(false);
            return;
        }
        AdvertisementHelper.MoveToNextService();
        if (Configuration.PreloadRequired && !entries.Exists(_cached.Contains))
        {
            AdvertisementTelemetry.LogRequest(entries[0], ModuleKey, "NO_AD_CACHED");
            callback?.Invoke(false);
            return;
        }
        // What was shown is loaded anew the next time.
        _cached.ExceptWith(entries);
        foreach (var entry in entries)
        {
            _locationTimer[entry.Location] = DateTime.UtcNow;
        }
        CreateInstance().Show(entries, callback);
    }

    private eShowInterstitialResult Judge(string location, string prefix, int attempt, bool ignoreTimers, out List<AdConfig.AdEntry> entries)
    {
        var refused = eShowInterstitialResult.SUCCESS;
        foreach (var (flag, refuses) in ServiceRules(ignoreTimers))
        {
            refused |= refuses(location) ? flag : 0;
        }
        entries = EntriesOf(location);
        foreach (var (flag, keep) in LocationRules(prefix ?? "", attempt))
        {
            entries = [.. keep(entries)];
            if (entries.Count == 0)
            {
                return refused | flag;
            }
        }
        return refused;
    }

    private List<AdConfig.AdEntry> EntriesOf(string location)
        => [.. Configuration.Locations.Where(entry => entry.Enabled && entry.Location == location).OrderBy(static entry => entry.Priority)];

    private bool IsLeftOutByAnother() => AdvertisementHelper.Configuration.ConditionalLocations.Any(rule
        => (rule.ServicesToCheck.Count == 0 || rule.ServicesToCheck.Contains(ModuleKey))
            && rule.LocationsCheckedForCondition.Any(AdStatusListener.DidShowAdAtLocation)
            && rule.SkipDisplayForTheseLocations.Contains(AdvertisementHelper.LocationBeingShown));

    private static bool IsAttemptDue(AdConfig.AdEntry entry, int attempt) => entry.PaidFrequency != 0 && attempt % entry.PaidFrequency == 0;

    private bool IsPauseOver(AdConfig.AdEntry entry)
        => Configuration.IgnoreTimeLocations.Contains(entry.Location) || !_locationTimer.TryGetValue(entry.Location, out var last) || SecondsSince(last) >= entry.SecondsBetweenInterstitials;

    private static bool MaxAdsPerDayShown(List<AdConfig.AdEntry> entries)
        => entries.TakeWhile(static entry => entry.MaxAdsPerDay != 0)
            .Any(static entry => entry.Type == AdConfig.AdType.Reward && entry.MaxAdsPerDay <= (SaveManager.Existing?.Load(ADS_SHOWN_TODAY_COUNT, 0) ?? 0));

    // A clock that was set back doesn't forbid anything for years.
    private static double SecondsSince(DateTime time) => DateTime.UtcNow < time ? double.MaxValue : (DateTime.UtcNow - time).TotalSeconds;

    private static void TellEligibility(eShowInterstitialResult refused)
        => RodedTelemetry.SetUserProperty("AD_INTERSTITIAL_ELIGIBLE", ((refused & (eShowInterstitialResult.FIRST_LAUNCH_CHECK_FAILED
            | eShowInterstitialResult.SHOW_MINUTES_BEFORE_FIRST_AD_FAILED | eShowInterstitialResult.FREQUENCY_CHECK_FAILED)) == 0).ToString());

    // Only the first session of an install counts; somebody who installs it again knows the game.
    private void NoteLaunch()
    {
        var key = ModuleKey + "_FirstLaunch";
        _isFirstLaunch = (SaveManager.Existing?.Load(key, true) ?? true) && (!RodedNetworkService.IsReady || RodedNetworkService.TotalNbInstall < 2);
        SaveManager.Existing?.Save(key, false);
    }

    private void OnResponseReceivedFromServer(DynamicConfiguration configuration)
    {
        _isUpdatedFromServer = true;
        if (AdvertisementHelper.Initialized)
        {
            AdvertisementHelper.InitializeServices();
        }
    }
}
