using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Frame;
using Engine.Objects;
using Roded.Advertisements.Utilities;
using Roded.Advertising.Configurations;
using Roded.Advertising.Services;
using Roded.Analytics;
using Roded.Configurations;
using Roded.Saving;

namespace Roded.Advertising.Helpers;

/// <summary>
/// The one door to everything that is advertised. One request is worked on at a time, and each is told an end. Whether, where and how often
/// anything shows is up to the configuration; without one that names a service, nothing ever does.
/// </summary>
public static partial class AdvertisementHelper
{
    public const string PromoToggleKey = "AdvertisementPromoKey";
    public const string LastSuccessfulServiceKey = "LAST_SUCCESSFUL_SERVICE";
    public const string LastCountryInitialized = "_LastCountryInitialized";
    public const string AdvertisementIndexSaveKey = "ADVERTISEMENT_INDEX";

    private const float SecondsInMinute = 60;

    private static readonly List<AdService> s_advertisements = [];

    private static AdvertisementHelperConfiguration s_configuration;
    private static PlayTimeTracker s_playTimeTracker;
    private static string s_lastCountryInitialized = "";
    private static int s_adServiceIndex;
    private static bool s_initializeStarted;
    private static bool s_onServerResponseReceived;
    private static bool s_isAdvertisementEnabled = true;

    private static Action<bool, string> s_onPreloadResult, s_onRewardPreloadResult;
    private static Action s_onAdSuccess, s_onAdFailure, s_onAdResult, s_advertisementsReady, s_onServerResponseReceivedCallback;
    private static Action<AdRewardInfo.RewardResult, AdRewardInfo> s_onAdRewardResult;

    public static event Action OnAdSuccess { add => Handlers.AddOnce(ref s_onAdSuccess, value); remove => s_onAdSuccess -= value; }

    public static event Action OnAdFailure { add => Handlers.AddOnce(ref s_onAdFailure, value); remove => s_onAdFailure -= value; }

    /// <summary>Raised after every request to show something, whether it succeeded or not.</summary>
    public static event Action OnAdResult { add => Handlers.AddOnce(ref s_onAdResult, value); remove => s_onAdResult -= value; }

    /// <summary>Raised when all services of the configuration have started.</summary>
    public static event Action AdvertisementsReady { add => Handlers.AddOnce(ref s_advertisementsReady, value); remove => s_advertisementsReady -= value; }

    /// <summary>The configuration has come.</summary>
    public static event Action OnServerResponseReceivedCallback { add => Handlers.AddOnce(ref s_onServerResponseReceivedCallback, value); remove => s_onServerResponseReceivedCallback -= value; }

    /// <summary>Raised when a place has been loaded, with the result and the place.</summary>
    public static event Action<bool, string> OnPreloadResult { add => Handlers.AddOnce(ref s_onPreloadResult, value); remove => s_onPreloadResult -= value; }

    public static event Action<bool, string> OnRewardPreloadResult { add => Handlers.AddOnce(ref s_onRewardPreloadResult, value); remove => s_onRewardPreloadResult -= value; }

    public static event Action<AdRewardInfo.RewardResult, AdRewardInfo> OnAdRewardResult { add => Handlers.AddOnce(ref s_onAdRewardResult, value); remove => s_onAdRewardResult -= value; }

    /// <summary>The game's own rule, asked before every showing.</summary>
    public static Func<bool> CanShowAdvertisements { get; set; } = static () => true;

    public static AdvertisementHelperConfiguration Configuration
    {
        get
        {
            InitConfiguration();
            return s_configuration;
        }
    }

    /// <summary>The configuration has come in this run.</summary>
    public static bool Initialized { get; private set; }

    /// <summary>True if both the configuration and the player's own switch allow advertisements. Only the switch can be set.</summary>
    public static bool AreAdvertisementsEnabled { get => Configuration.Enabled && s_isAdvertisementEnabled; set => s_isAdvertisementEnabled = value; }

    /// <summary>The service that has shown something last.</summary>
    public static string LastServedService { get; private set; } = "";

    /// <summary>Sells for the one that shows; telemetry names both, once.</summary>
    public static string SecondaryAdService { get; set; } = "";

    public static IReadOnlyList<AdService> RegisteredServices => s_advertisements;

    public static AdService LastSuccessfulAdService => s_advertisements.Find(static service => service.Listener.DidSucceedLastAttempt);

    public static bool HasAdServicesInRegistry => s_advertisements.Count > 0;

    public static int GetAdServiceIndex => s_adServiceIndex;

    public static bool IsUsing3rdPartySDK => s_advertisements.Exists(static service => service.Advertisement.IsAdsSDK());

    /// <param name="includeEnabled">Makes no difference.</param>
    public static bool IsUsingAdsSDKs(bool includeEnabled) => IsUsing3rdPartySDK;

    /// <summary>Set by a service when an advertisement with a reward couldn't be shown.</summary>
    public static bool RewardedAdFailedToShow { get; set; }

    /// <summary>The services in the order of the configuration.</summary>
    private static IEnumerable<AdService> ConfiguredServices => Configuration.AdServices.Distinct().Select(GetAdServiceFromName).Where(static service => service is not null);

    public static void Initialize()
    {
        if (s_initializeStarted)
        {
            return;
        }
        s_initializeStarted = true;
        if (SaveManager.Existing is { } saves)
        {
            s_lastCountryInitialized = saves.Load(LastCountryInitialized, DataServerClient.ClientCountryCode);
            s_adServiceIndex = saves.Load(AdvertisementIndexSaveKey, s_adServiceIndex);
            LastServedService = saves.Load(LastSuccessfulServiceKey, LastServedService);
        }
        AdvertisementTelemetry.LoadAdWatchedCount();
        UpdateConfiguration();
    }

    public static void UpdateConfiguration()
    {
        if (Alive(s_configuration))
        {
            s_configuration.Load();
        }
        else
        {
            InitConfiguration();
        }
    }

    /// <summary>Ends all requests and forgets the configuration; the services stay.</summary>
    public static void ResetAll()
    {
        s_initializeStarted = Initialized = false;
        SecondaryAdService = "";
        if (IsAttemptingToShowAd)
        {
            ShowAdvertisementFinished();
        }
        else
        {
            FinishedCaching();
        }
        s_advertisementsReady = null;
        s_configuration = null;
    }

    public static bool CanRegisterService(string serviceName) => GetAdServiceFromName(serviceName) is null;

    public static void RegisterAdvertisement(AdWrapper advertisement, string serviceName)
    {
        var service = new AdService(serviceName, advertisement, new AdStatusListener(serviceName), priority: 0);
        var known = s_advertisements.FindIndex(other => other.ServiceName == serviceName);
        if (known < 0)
        {
            s_advertisements.Add(service);
        }
        else
        {
            s_advertisements[known] = service;
        }
    }

    public static AdService GetAdServiceFromName(string serviceName) => s_advertisements.Find(service => service.ServiceName == serviceName);

    public static T GetAdWrapper<T>() where T : AdWrapper => s_advertisements.Select(static service => service.Advertisement).OfType<T>().FirstOrDefault();

    /// <summary>Counts the minutes of play from now on.</summary>
    public static void StartPlaytimeTracker()
    {
        s_playTimeTracker?.Dispose();
        s_playTimeTracker = new PlayTimeTracker(SecondsInMinute);
        s_playTimeTracker.StartTimer();
        App.Quitting -= OnApplicationQuitting;
        App.Quitting += OnApplicationQuitting;
    }

    internal static void InitializeServices()
    {
        foreach (var service in s_onServerResponseReceived ? ConfiguredServices.ToList() : [])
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

    private static void InitConfiguration()
    {
        if (!Alive(s_configuration))
        {
            // The callback may run before Load returns, and needs this field.
            s_configuration = DataAsset.Create<AdvertisementHelperConfiguration>();
            s_configuration.ServerResponseReceived += OnResponseReceivedFromServer;
            s_configuration.Load();
        }
    }

    private static void OnResponseReceivedFromServer(DynamicConfiguration configuration)
    {
        s_onServerResponseReceived = true;
        CheckCountryChange(DataServerClient.ClientCountryCode);
        Initialized |= s_initializeStarted;
        RodedTelemetry.SetUserProperty("AD_PRIORITY_TYPE", s_configuration.AdPriorityType.ToString());
        UpdateUnderageStatus();
        Guard.Raise(s_onServerResponseReceivedCallback);
        // Services whose own answer came first have waited for this one.
        InitializeServices();
    }

    // Another country has other rules, so the player's old answers are asked again.
    private static void CheckCountryChange(string newCountry)
    {
        if (IsUnknownCountryCode(newCountry))
        {
            return;
        }
        if (!IsUnknownCountryCode(s_lastCountryInitialized) && s_lastCountryInitialized != newCountry)
        {
            ResetAttemptCount();
            foreach (var key in (string[])[BirthYearSaveKey, UnderageSaveKey, nameof(AdvertisementHelperConfiguration.AdvertisementWarningFrequency)])
            {
                SaveManager.Existing?.Remove(key);
            }
        }
        SaveManager.Existing?.Save(LastCountryInitialized, newCountry, allowICloud: true);
        // Another answer from the same country is no further change.
        s_lastCountryInitialized = newCountry;
    }

    private static void OnApplicationQuitting()
    {
        App.Quitting -= OnApplicationQuitting;
        s_playTimeTracker?.Dispose();
        s_playTimeTracker = null;
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        s_advertisements.Clear();
        (s_configuration, s_lastCountryInitialized, s_adServiceIndex, s_initializeStarted, Initialized) = (null, "", 0, false, false);
        (s_onServerResponseReceived, s_isAdvertisementEnabled, RewardedAdFailedToShow, LastServedService, SecondaryAdService) = (false, true, false, "", "");
        (s_onPreloadResult, s_onRewardPreloadResult, s_onAdRewardResult) = (null, null, null);
        (s_onAdSuccess, s_onAdFailure, s_onAdResult, s_advertisementsReady, s_onServerResponseReceivedCallback) = (null, null, null, null, null);
        CanShowAdvertisements = static () => true;
        ForgetRequests();
        AdService.Info.Forget();
        AdvertisementTelemetry.Forget();
        RewardAdsTelemetry.Forget();
        TimedAdService.Forget();
    }
}
