using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Frame;
using Engine.Objects;
using Roded.Advertisements.Utilities;
using Roded.Advertising.Configurations;
using Roded.Advertising.Debugging;
using Roded.Advertising.Services;
using Roded.Analytics;
using Roded.Configurations;
using Roded.Flow;
using Roded.Networking;
using Roded.Saving;

namespace Roded.Advertising.Helpers;

/// <summary>
/// The one door to everything that is advertised. One request is worked on at a time, and each is told an end. Whether, where and how often
/// anything shows is up to the configuration; without one that names a service, nothing ever does.
/// </summary>
public static partial class AdvertisementHelper
{
    public const string LastSuccessfulServiceKey = "LAST_SUCCESSFUL_SERVICE";
    public const string LastCountryInitialized = "_LastCountryInitialized";
    public const string AdvertisementIndexSaveKey = "ADVERTISEMENT_INDEX";

    private const float SecondsInMinute = 60;

    private static readonly List<AdService> s_services = [];
    private static readonly Queue<AdRequest> s_requests = new();

    // Places whose attempts were counted in this run; the numbers stand in the saves under the place's name.
    private static readonly HashSet<string> s_attempted = [];

    private static AdvertisementHelperConfiguration s_configuration;
    private static PlayTimeTracker s_playTimeTracker;
    private static AdRequest s_request;
    private static string s_lastCountry = "";
    private static int s_adServiceIndex;

    private static Action<bool, string> s_onPreloadResult, s_onRewardPreloadResult;
    private static Action s_onAdSuccess, s_onAdFailure, s_onAdResult, s_advertisementsReady;
    private static Action<AdRewardInfo.RewardResult, AdRewardInfo> s_onAdRewardResult;

    public static event Action OnAdSuccess { add => Handlers.AddOnce(ref s_onAdSuccess, value); remove => s_onAdSuccess -= value; }

    public static event Action OnAdFailure { add => Handlers.AddOnce(ref s_onAdFailure, value); remove => s_onAdFailure -= value; }

    /// <summary>After every request to show something, whatever came of it.</summary>
    public static event Action OnAdResult { add => Handlers.AddOnce(ref s_onAdResult, value); remove => s_onAdResult -= value; }

    /// <summary>All services that the configuration names have begun.</summary>
    public static event Action AdvertisementsReady { add => Handlers.AddOnce(ref s_advertisementsReady, value); remove => s_advertisementsReady -= value; }

    /// <summary>Told whether there is something for a place.</summary>
    public static event Action<bool, string> OnPreloadResult { add => Handlers.AddOnce(ref s_onPreloadResult, value); remove => s_onPreloadResult -= value; }

    public static event Action<bool, string> OnRewardPreloadResult { add => Handlers.AddOnce(ref s_onRewardPreloadResult, value); remove => s_onRewardPreloadResult -= value; }

    public static event Action<AdRewardInfo.RewardResult, AdRewardInfo> OnAdRewardResult { add => Handlers.AddOnce(ref s_onAdRewardResult, value); remove => s_onAdRewardResult -= value; }

    /// <summary>The game's own rule, asked before every showing.</summary>
    public static Func<bool> CanShowAdvertisements { get; set; } = static () => true;

    public static AdvertisementHelperConfiguration Configuration
    {
        get
        {
            if (!Alive(s_configuration))
            {
                s_configuration = DataAsset.Create<AdvertisementHelperConfiguration>();
                s_configuration.ServerResponseReceived += OnResponseReceivedFromServer;
                s_configuration.Load();
            }
            return s_configuration;
        }
    }

    /// <summary>The configuration has come in this run.</summary>
    public static bool Initialized { get; private set; }

    /// <summary>What the configuration says; what is set is the player's own switch.</summary>
    public static bool AreAdvertisementsEnabled { get => Configuration.Enabled && s_isWanted; set => s_isWanted = value; }

    private static bool s_isWanted = true;

    public static AdService CurrentProcessingAdService { get; private set; }

    public static bool IsAttemptingToShowAd => s_request is { IsPreload: false };

    public static bool IsAdBeingDisplayed => CurrentProcessingAdService?.Listener.Status == AdvertisementServiceStatus.AdDisplayed;

    /// <summary>Empty while nothing is to be shown.</summary>
    public static string LocationBeingShown => IsAttemptingToShowAd ? s_request.Location : "";

    public static AdConfig.AdType CurrentAdType { get; set; }

    public static DateTime LastShownTime { get; private set; }

    public static string LastServedService { get; private set; } = "";

    public static IReadOnlyList<AdService> RegisteredServices => s_services;

    public static AdService LastSuccessfulAdService => s_services.Find(static service => service.Listener.DidSucceedLastAttempt);

    public static bool IsUsing3rdPartySDK => s_services.Exists(static service => service.Advertisement.IsAdsSDK);

    private static IEnumerable<AdService> ConfiguredServices => Configuration.AdServices.Select(GetAdServiceFromName).Where(static service => service is not null);

    private static string CurrentView => FlowManager.Existing?.CurrentView?.Key ?? "";

    public static void Initialize()
    {
        if (SaveManager.Existing is { } saves)
        {
            s_lastCountry = saves.Load(LastCountryInitialized, DataServerClient.ClientCountryCode);
            s_adServiceIndex = saves.Load(AdvertisementIndexSaveKey, 0);
            LastServedService = saves.Load(LastSuccessfulServiceKey, "");
        }
        _ = Configuration;
    }

    public static bool CanRegisterService(string serviceName) => GetAdServiceFromName(serviceName) is null;

    public static void RegisterAdvertisement(AdWrapper advertisement, string serviceName) => s_services.Add(new AdService(serviceName, advertisement, new AdStatusListener(serviceName)));

    public static AdService GetAdServiceFromName(string serviceName) => s_services.Find(service => service.ServiceName == serviceName);

    public static T GetAdWrapper<T>() where T : AdWrapper => s_services.Select(static service => service.Advertisement).OfType<T>().FirstOrDefault();

    /// <summary>Counts the minutes of play from now on.</summary>
    public static void StartPlaytimeTracker()
    {
        s_playTimeTracker?.Dispose();
        s_playTimeTracker = new PlayTimeTracker(SecondsInMinute);
        s_playTimeTracker.Start();
    }

    public static bool CanShowAdvertisement(string location, bool ignoreTimers)
        => AreAdvertisementsEnabled && CurrentProcessingAdService is null && !Configuration.ListOfDisabledLocations.Contains(location) && ConfiguredServices.Any(service
            => service.Advertisement.CanShowInterstitial(location, "", LoadAttempt(location), ignoreTimers) == eShowInterstitialResult.SUCCESS);

    public static void PreloadAdvertisement(string location, bool ignorePlayTimeTimer) => Ask(AdRequest.eType.PRELOAD_AD, location, ignoreTimers: ignorePlayTimeTimer);

    public static void PreloadRewardAdvertisement(string location, bool ignorePlayTimeTimer) => Ask(AdRequest.eType.PRELOAD_REWARD_AD, location, ignoreTimers: ignorePlayTimeTimer);

    public static void ShowAdvertisement(string location, float reward, string locationPrefix, bool ignoreTimers)
        => Ask(AdRequest.eType.SHOW_AD, location, reward, locationPrefix, ignoreTimers);

    public static void ShowRewardAdvertisement(string location, bool ignoreTimers) => Ask(AdRequest.eType.SHOW_REWARD_AD, location, ignoreTimers: ignoreTimers);

    /// <summary>Some events are an occasion as well, where the configuration says so.</summary>
    public static void ShowTelemetryInterstitial(string eventName, string locationPrefix)
    {
        if (AreAdvertisementsEnabled && eventName != "ADIMPRESSION" && Configuration.ListOfEnabledTelemetryLocations.Contains(eventName))
        {
            ShowAdvertisement(eventName, 0, locationPrefix, ignoreTimers: false);
        }
    }

    public static void RefreshCache()
    {
        foreach (var service in CurrentProcessingAdService is null ? ConfiguredServices.Where(static service => service.Advertisement.Configuration.Enabled && !service.Listener.RefreshRequested).ToList() : [])
        {
            service.Listener.RefreshRequested = true;
            service.Advertisement.RefreshCache();
        }
    }

    public static int GetRewardCurrencyValue(string location) => RewardAt(location, static entry => entry.CurrencyValue > 0)?.CurrencyValue ?? 0;

    public static string GetRewardCurrencyType(string location)
        => RewardAt(location, static entry => entry.CurrencyType != nameof(AdConfig.eCurrencyType.None))?.CurrencyType ?? nameof(AdConfig.eCurrencyType.None);

    public static int LoadAttempt(string location) => SaveManager.Existing?.Load(location, 0) ?? 0;

    internal static void AdRewardResult(AdRewardInfo.RewardResult result)
        => Guard.Raise(s_onAdRewardResult, result, CurrentProcessingAdService?.Advertisement.AdRewardInfo);

    internal static void InitializeServices()
    {
        foreach (var service in ConfiguredServices.ToList())
        {
            service.Advertisement.Initialize();
        }
    }

    internal static void UpdateReadyStatus()
    {
        if (ConfiguredServices.All(static service => service.Advertisement.Initialized))
        {
            Guard.Raise(s_advertisementsReady);
            TimedAdService.Init();
        }
    }

    /// <summary>Who takes turns lets another begin the next time.</summary>
    internal static void MoveToNextService()
    {
        if (Configuration.AdPriorityType == PriorityType.CYCLE)
        {
            s_adServiceIndex = (s_adServiceIndex + 1) % Math.Max(1, Configuration.AdServices.Count);
            SaveManager.Existing?.Save(AdvertisementIndexSaveKey, s_adServiceIndex, allowICloud: true);
        }
    }

    private static void Ask(AdRequest.eType type, string location, float reward = 0, string locationPrefix = "", bool ignoreTimers = false)
    {
        s_requests.Enqueue(new AdRequest(type, location, reward, locationPrefix, ignoreTimers, CurrentView));
        ProcessQueue();
    }

    private static void ProcessQueue()
    {
        while (s_request is null && s_requests.TryDequeue(out var request))
        {
            s_request = request;
            var refused = WhyNot(request);
            if (refused.Length > 0)
            {
                AdvertisementConsole.LogMessage(AdvertisementConsole.eLevel.INFO, $"Nothing at {request.Location}: {refused}");
                End(request, isSuccess: false);
                continue;
            }
            if (!request.IsPreload)
            {
                IncreaseAttempt(request.Location);
            }
            TryNext(request, new Queue<AdService>(InTurn()));
        }
    }

    // In words, for the log.
    private static string WhyNot(AdRequest request)
        => !AreAdvertisementsEnabled ? "nothing is advertised"
            : Configuration.ListOfDisabledLocations.Contains(request.Location) ? "this place is never used"
            : RodedInternetReachability.Instance is not { IsInternetReachable: true } ? "there is no internet"
            : !request.IsPreload && request.ViewLocation != CurrentView ? "the player has gone on to another screen"
            : !request.IsPreload && !CanShowAdvertisements() ? "the game doesn't want it now"
            : !ConfiguredServices.Any() ? "no service is there that the configuration names"
            : "";

    private static IEnumerable<AdService> InTurn()
    {
        var services = ConfiguredServices.ToList();
        return Configuration.AdPriorityType == PriorityType.CYCLE && services.Count > 0
            ? services.Skip(s_adServiceIndex % services.Count).Concat(services.Take(s_adServiceIndex % services.Count)).OrderBy(static service => service.Listener.DidSucceedLastAttempt)
            : services;
    }

    private static void TryNext(AdRequest request, Queue<AdService> services)
    {
        if (!services.TryDequeue(out var service))
        {
            End(request, isSuccess: false);
            return;
        }
        CurrentProcessingAdService = service;
        void Finish(bool isSuccess)
        {
            // One that answers twice, or after its time, says nothing new.
            if (s_request != request || CurrentProcessingAdService != service)
            {
                return;
            }
            if (isSuccess)
            {
                End(request, isSuccess: true);
            }
            else
            {
                TryNext(request, services);
            }
        }
        if (request.IsPreload)
        {
            service.Advertisement.PreloadAdvertisement(request.Location, attemptFrequency: 0, Finish);
        }
        else if (request.IgnoreTimers)
        {
            service.Advertisement.ShowAd(request.Location, request.RewardValue, Finish);
        }
        else
        {
            service.Advertisement.ShowInterstitial(request.Location, request.LocationPrefix, request.RewardValue, LoadAttempt(request.Location), Finish);
        }
    }

    private static void End(AdRequest request, bool isSuccess)
    {
        var service = CurrentProcessingAdService;
        if (isSuccess && !request.IsPreload)
        {
            NoteShown(service);
        }
        (s_request, CurrentProcessingAdService, CurrentAdType) = (null, null, AdConfig.AdType.None);
        if (request.IsPreload)
        {
            Guard.Raise(request.Type == AdRequest.eType.PRELOAD_AD ? s_onPreloadResult : s_onRewardPreloadResult, isSuccess, request.Location);
        }
        else
        {
            Guard.Raise(isSuccess ? s_onAdSuccess : s_onAdFailure);
            Guard.Raise(s_onAdResult);
        }
        ProcessQueue();
    }

    private static void NoteShown(AdService service)
    {
        LastServedService = service.ServiceName;
        SaveManager.Existing?.Save(LastSuccessfulServiceKey, LastServedService, allowICloud: true);
        s_services.ForEach(other => other.Listener.DidSucceedLastAttempt = other == service);
        if (CurrentAdType != AdConfig.AdType.HubButton)
        {
            LastShownTime = DateTime.UtcNow;
        }
        AdWrapper.UpdateMaxAdsTimeStamp(CurrentAdType);
        if (CurrentAdType == AdConfig.AdType.Reward && SaveManager.Existing is { } saves)
        {
            saves.Save(AdWrapper.ADS_SHOWN_TODAY_COUNT, saves.Load(AdWrapper.ADS_SHOWN_TODAY_COUNT, 0) + 1, allowICloud: true);
        }
    }

    private static int IncreaseAttempt(string location)
    {
        s_attempted.Add(location);
        var attempt = LoadAttempt(location) + 1;
        SaveManager.Existing?.Save(location, attempt, allowICloud: true);
        return attempt;
    }

    private static AdConfig.AdEntry RewardAt(string location, Func<AdConfig.AdEntry, bool> hasOne)
    {
        var places = s_services.SelectMany(static service => service.Advertisement.Configuration.Locations).Where(entry => entry.Location == location).ToList();
        return s_services.Select(static service => service.Advertisement.CachedAd).FirstOrDefault(entry => entry.Location == location && hasOne(entry)) ?? places.FirstOrDefault();
    }

    private static void OnResponseReceivedFromServer(DynamicConfiguration configuration)
    {
        CheckCountryChange(DataServerClient.ClientCountryCode);
        Initialized = true;
        RodedTelemetry.SetUserProperty("AD_PRIORITY_TYPE", s_configuration.AdPriorityType.ToString());
        UpdateUnderageStatus();
        // Services whose own answer came first have waited for this one.
        InitializeServices();
    }

    // Other countries, other rules: what was answered under the old ones is asked again.
    private static void CheckCountryChange(string country)
    {
        if (IsUnknownCountryCode(country) || SaveManager.Existing is not { } saves)
        {
            return;
        }
        if (!IsUnknownCountryCode(s_lastCountry) && s_lastCountry != country)
        {
            foreach (var key in s_attempted.Concat([BirthYearSaveKey, UnderageSaveKey, "AdvertisementWarningFrequency"]))
            {
                saves.Remove(key);
            }
            s_attempted.Clear();
        }
        s_lastCountry = country;
        saves.Save(LastCountryInitialized, country, allowICloud: true);
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        s_services.Clear();
        s_requests.Clear();
        s_attempted.Clear();
        (s_configuration, s_request, CurrentProcessingAdService, Initialized, s_isWanted) = (null, null, null, false, true);
        (s_lastCountry, s_adServiceIndex, LastServedService, LastShownTime) = ("", 0, "", default);
        (s_onPreloadResult, s_onRewardPreloadResult, s_onAdRewardResult) = (null, null, null);
        (s_onAdSuccess, s_onAdFailure, s_onAdResult, s_advertisementsReady) = (null, null, null, null);
        CanShowAdvertisements = static () => true;
        AdStatusListener.Forget();
        TimedAdService.Forget();
    }
}
