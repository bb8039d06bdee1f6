using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Advertising.Configurations;
using Roded.Advertising.Debugging;
using Roded.Advertising.Services;
using Roded.Advertising.Utilities;
using Roded.Flow;
using Roded.Networking;
using Roded.Saving;

namespace Roded.Advertising.Helpers;

/// <summary>What is asked for, one after the other.</summary>
public static partial class AdvertisementHelper
{
    // Of places in this run; the numbers stand in the saves under the place's name.
    private static readonly Dictionary<string, int> s_locationAttemptCount = [];

    // Those still to be asked for what is being worked on.
    private static readonly Queue<AdService> s_listOfAdServices = new();

    // Why nothing could be shown at a place, as it was told last.
    private static readonly Dictionary<string, string> s_toldReasons = [];

    private static AdRequest s_currentProcessingAdRequest;
    private static AdConfig.AdEntry s_lastCachedRewardAd = AdConfig.AdEntry.Empty;
    private static string s_locationBeingCached = "", s_locationPrefix = "", s_viewLocation = "";
    private static float s_requestedReward;

    /// <summary>Loads or shows something just now.</summary>
    public static AdService CurrentProcessingAdService { get; private set; }

    public static bool IsAttemptingToShowAd { get; private set; }

    public static bool IsAdBeingDisplayed => CurrentProcessingAdService?.Listener.Status == AdvertisementServiceStatus.AdDisplayed;

    public static bool IsCacheRefreshing => RefreshableServices.Any(static service => service.Listener.RefreshRequested);

    /// <summary>Empty while nothing is to be shown.</summary>
    public static string LocationBeingShown { get; private set; } = "";

    public static AdConfig.AdType CurrentAdType { get; set; } = AdConfig.AdType.Interstitial;

    /// <summary>In Unix seconds; what a button opens doesn't count.</summary>
    public static double LastShownTime { get; private set; }

    private static string CurrentView => FlowManager.Existing?.CurrentView?.Key ?? "";

    private static IEnumerable<AdService> RefreshableServices => ConfiguredServices.Where(static service => Alive(service.Advertisement.Configuration) && service.Advertisement.Configuration.Enabled);

    public static bool CanShowAdvertisement(string location, bool ignoreTimer)
    {
        if (!AreAdvertisementsEnabled || Configuration.ListOfDisabledLocations.Contains(location) || CurrentProcessingAdService is not null)
        {
            return false;
        }
        // Every attempt may be tried: only what is tried counts, and brings those nearer that are shown now and then.
        var refusals = ConfiguredServices.Select(service => (service.ServiceName, Refused: service.Advertisement.CanShowInterstitial(location, s_locationPrefix, attemptFrequency: 0, ignoreTimer))).ToList();
        if (refusals.Exists(static service => service.Refused == AdWrapper.eShowInterstitialResult.SUCCESS))
        {
            s_toldReasons.Remove(location);
            return true;
        }
        var reason = string.Join("; ", refusals.Select(static service => $"{service.ServiceName}: {AdWrapper.Describe(service.Refused)}"));
        if (s_toldReasons.GetValueOrDefault(location) != reason)
        {
            // It is asked again and again.
            s_toldReasons[location] = reason;
            Tell($"Nothing at {location}. {reason}");
        }
        return false;
    }

    public static void PreLoadInterstitial(string location) => PreloadAdvertisement(location, ignorePlaytimeTimer: false);

    public static void PreloadAdvertisement(string location, bool ignorePlaytimeTimer) => CreateRequest(new(location, 0, ""), AdRequest.eType.PRELOAD_AD, ignorePlaytimeTimer);

    public static void PreloadRewardAdvertisement(string location, bool ignorePlaytimeTimer) => CreateRequest(new(location, 0, ""), AdRequest.eType.PRELOAD_REWARD_AD, ignorePlaytimeTimer);

    public static void ShowInterstitial(string location, float reward, string locationPrefix) => ShowAdvertisement(location, reward, locationPrefix, ignoreTimers: false);

    public static void ShowAdvertisement(string location, float reward, string locationPrefix, bool ignoreTimers)
        => CreateRequest(new(location, reward, locationPrefix), AdRequest.eType.SHOW_AD, ignoreTimers);

    public static void ShowRewardAdvertisement(string location, bool ignoreTimers) => CreateRequest(new(location, 0, ""), AdRequest.eType.SHOW_REWARD_AD, ignoreTimers);

    /// <summary>Some events are an occasion as well, where the configuration says so.</summary>
    public static void ShowTelemetryInterstitial(string eventName, string locationPrefix)
    {
        if (AreAdvertisementsEnabled && eventName != "ADIMPRESSION" && Configuration.ListOfEnabledTelemetryLocations.Contains(eventName))
        {
            ShowAdvertisement(eventName, 0, locationPrefix, ignoreTimers: false);
        }
    }

    /// <summary>Loads everything anew that the services have.</summary>
    public static void RefreshCache()
    {
        foreach (var service in CurrentProcessingAdService is null ? RefreshableServices.Where(static service => !service.Listener.RefreshRequested).ToList() : [])
        {
            service.Listener.RefreshRequested = true;
            service.Advertisement.RefreshCache();
        }
    }

    public static void PreloadAllServices() => s_advertisements.ForEach(static service => PreloadService(service, null));

    public static void PreloadService(string serviceName, Action<bool> callback) => PreloadService(GetAdServiceFromName(serviceName?.ToUpperInvariant()), callback);

    public static void PreloadService(AdService service, Action<bool> callback) => service?.Advertisement.PreloadService(callback);

    /// <summary>A button has offered something.</summary>
    public static void OnAdPromptShown(string location)
    {
        if (!string.IsNullOrEmpty(location))
        {
            AdvertisementTelemetry.LogEvent(AdvertisementTelemetry.GetTelemetryEvent(new(AdvertisementTelemetry.AD_PROMPT,
                AdConfig.AdEntry.Empty with { Location = location.ToUpperInvariant(), Type = "" }, "", includeMediationData: false, "")));
        }
    }

    public static int GetRewardCurrencyValue(string location)
        => s_lastCachedRewardAd.Location == location && s_lastCachedRewardAd.CurrencyValue > 0 ? s_lastCachedRewardAd.CurrencyValue : EntryAt(location)?.CurrencyValue ?? 0;

    public static string GetRewardCurrencyType(string location)
        => s_lastCachedRewardAd.Location == location && s_lastCachedRewardAd.CurrencyType != nameof(AdConfig.eCurrencyType.None) ? s_lastCachedRewardAd.CurrencyType
            : EntryAt(location)?.CurrencyType ?? nameof(AdConfig.eCurrencyType.None);

    public static int LoadAttempt(string locationName)
    {
        var known = s_locationAttemptCount.GetValueOrDefault(locationName);
        return SaveManager.Existing?.Load(locationName, known) ?? known;
    }

    internal static void AdRewardResult(AdRewardInfo.RewardResult result)
    {
        if (CurrentProcessingAdService is { } service)
        {
            Guard.Raise(s_onAdRewardResult, result, service.Advertisement.AdRewardInfo);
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

    private static void CreateRequest(Advertisement ad, AdRequest.eType type, bool ignoreTimers)
    {
        ad.IgnoreTimersValue = ignoreTimers;
        AdRequestQueue.Add(new AdRequest(ad, type) { ViewLocation = CurrentView });
        ProcessQueue();
    }

    private static void ProcessQueue()
    {
        if (s_currentProcessingAdRequest is not null || AdRequestQueue.Get() is not { } request)
        {
            return;
        }
        s_currentProcessingAdRequest = request;
        if (request.IsPreload)
        {
            PreloadAd(request);
        }
        else
        {
            DisplayAd(request);
        }
    }

    private static void PreloadAd(AdRequest request)
    {
        s_locationBeingCached = request.Ad.Location;
        if (AreAdvertisementsEnabled)
        {
            // Nothing is shown while the day's number is full, so only here another day can begin.
            AdWrapper.UpdateMaxAdsTimeStamp(AdConfig.AdType.Reward);
        }
        if (CanShowAdvertisement(s_locationBeingCached, request.Ad.IgnoreTimersValue))
        {
            ReOrderAdServiceList();
        }
        else if (WhyNot(request) is { } reason)
        {
            Tell($"Nothing is loaded for {s_locationBeingCached}: {reason}");
        }
        CacheAdvertisement();
    }

    // The next service has its turn, until one has something.
    private static void CacheAdvertisement()
    {
        var isReward = s_currentProcessingAdRequest.Type == AdRequest.eType.PRELOAD_REWARD_AD;
        while (s_listOfAdServices.TryDequeue(out var service))
        {
            // Only those that sell for others pay for looking.
            if (!isReward || service.Advertisement.IsAdsSDK())
            {
                CurrentProcessingAdService = service;
                service.Listener.SendServiceStatus(AdvertisementServiceStatus.AdCacheRequested);
                service.Advertisement.PreloadAdvertisement(s_locationBeingCached, "", attemptFrequency: 0, Once(isReward ? RewardAdResultPreloadCallback : AdResultPreloadCallback));
                return;
            }
        }
        var location = s_locationBeingCached;
        FinishedCaching();
        Guard.Raise(isReward ? s_onRewardPreloadResult : s_onPreloadResult, false, location);
    }

    private static void AdResultPreloadCallback(bool result)
    {
        if (!result)
        {
            CacheAdvertisement();
            return;
        }
        var location = s_locationBeingCached;
        FinishedCaching();
        Guard.Raise(s_onPreloadResult, true, location);
    }

    private static void RewardAdResultPreloadCallback(bool success)
    {
        RewardAdsTelemetry.UpdateRewardedAdsEligibility(success);
        if (!success)
        {
            CacheAdvertisement();
            return;
        }
        var location = s_locationBeingCached;
        FinishedCachingReward();
        Guard.Raise(s_onRewardPreloadResult, true, location);
    }

    private static void FinishedCachingReward()
    {
        s_lastCachedRewardAd = CurrentProcessingAdService.Advertisement.CachedAd;
        FinishedCaching();
    }

    private static void FinishedCaching()
    {
        s_locationBeingCached = "";
        Release();
        ProcessQueue();
    }

    private static void DisplayAd(AdRequest request)
    {
        s_viewLocation = request.ViewLocation;
        if (WhyNot(request) is { } reason)
        {
            Fail(reason);
            return;
        }
        ReOrderAdServiceList();
        (LocationBeingShown, s_locationPrefix, s_requestedReward, IsAttemptingToShowAd) = (request.Ad.Location, request.Ad.LocationPrefix, request.Ad.RewardValue, true);
        IncreaseAttempt();
        ShowAd();
    }

    // The next service has its turn, until one shows something.
    private static void ShowAd()
    {
        var ad = s_currentProcessingAdRequest.Ad;
        if (WhyNot(s_currentProcessingAdRequest) is { } reason)
        {
            Fail(reason);
            return;
        }
        if (!s_listOfAdServices.TryDequeue(out var service))
        {
            Fail("no service has anything for it");
            return;
        }
        CurrentProcessingAdService = service;
        service.Listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayRequested);
        if (ad.IgnoreTimersValue)
        {
            service.Advertisement.ShowAd(LocationBeingShown, s_requestedReward, Once(AdResultCallback));
        }
        else
        {
            service.Advertisement.ShowInterstitial(LocationBeingShown, s_locationPrefix, s_requestedReward, LoadAttempt(LocationBeingShown), Once(AdResultCallback), ignoreTimers: false);
        }
    }

    private static void AdResultCallback(bool success)
    {
        if (!success)
        {
            ShowAd();
            return;
        }
        var service = CurrentProcessingAdService;
        LastServedService = service.ServiceName;
        SaveManager.Existing?.Save(LastSuccessfulServiceKey, LastServedService, allowICloud: true);
        s_advertisements.ForEach(other => other.Listener.DidSucceedLastAttempt = other == service);
        if (CurrentAdType != AdConfig.AdType.HubButton)
        {
            LastShownTime = AdUtils.GetUnixTimestamp();
        }
        AdWrapper.UpdateMaxAdsTimeStamp(CurrentAdType);
        if (CurrentAdType == AdConfig.AdType.Reward && SaveManager.Existing is { } saves)
        {
            saves.Save(AdWrapper.ADS_SHOWN_TODAY_COUNT, saves.Load(AdWrapper.ADS_SHOWN_TODAY_COUNT, 0) + 1, allowICloud: true);
        }
        AdvertisementConsole.LogMessage(AdvertisementConsole.eLevel.SUCCESS, $"{service.ServiceName} has shown something at {LocationBeingShown}");
        Guard.Raise(s_onAdSuccess);
        ShowAdvertisementFinished();
    }

    private static void Fail(string reason)
    {
        Tell($"Nothing at {s_currentProcessingAdRequest.Ad.Location}: {reason}");
        Guard.Raise(s_onAdFailure);
        ShowAdvertisementFinished();
    }

    private static void ShowAdvertisementFinished()
    {
        (IsAttemptingToShowAd, LocationBeingShown, s_locationPrefix, s_viewLocation, s_requestedReward, CurrentAdType) = (false, "", "", "", 0, AdConfig.AdType.None);
        Release();
        Guard.Raise(s_onAdResult);
        ProcessQueue();
    }

    private static void Release()
    {
        s_listOfAdServices.Clear();
        CurrentProcessingAdService?.Advertisement.CleanHandlerInstance();
        (CurrentProcessingAdService, s_currentProcessingAdRequest) = (null, null);
    }

    // One that answers twice, or after its time, says nothing new.
    private static Action<bool> Once(Action<bool> callback)
    {
        var (request, service) = (s_currentProcessingAdRequest, CurrentProcessingAdService);
        return result =>
        {
            if (s_currentProcessingAdRequest == request && CurrentProcessingAdService == service)
            {
                callback(result);
            }
        };
    }

    private static void ReOrderAdServiceList()
    {
        s_listOfAdServices.Clear();
        var services = ConfiguredServices.ToList();
        if (Configuration.AdPriorityType == PriorityType.CYCLE && services.Count > 0)
        {
            var first = s_adServiceIndex % services.Count;
            // Not the same one twice in a row.
            first += services[first].Listener.DidSucceedLastAttempt ? 1 : 0;
            services = [.. services.Skip(first), .. services.Take(first)];
        }
        services.ForEach(s_listOfAdServices.Enqueue);
    }

    // In words, for the log; null when nothing speaks against it.
    private static string WhyNot(AdRequest request)
        => !AreAdvertisementsEnabled ? "nothing is advertised"
            : Configuration.ListOfDisabledLocations.Contains(request.Ad.Location) ? "this place is never used"
            : RodedInternetReachability.Instance is not { IsInternetReachable: true } ? "there is no internet"
            : !ConfiguredServices.Any() ? "no service is there that the configuration names"
            : request.IsPreload ? null
            : s_viewLocation != CurrentView ? "the player has gone on to another screen"
            // It may want to know for which place.
            : IsAttemptingToShowAd && !CanShowAdvertisements() ? "the game doesn't want it now"
            : null;

    private static void Tell(string log) => AdvertisementConsole.LogMessage(AdvertisementConsole.eLevel.INFO, log);

    private static int IncreaseAttempt()
    {
        if (LocationBeingShown.Length == 0)
        {
            return 0;
        }
        var attempt = s_locationAttemptCount[LocationBeingShown] = LoadAttempt(LocationBeingShown) + 1;
        SaveManager.Existing?.Save(LocationBeingShown, attempt, allowICloud: true);
        return attempt;
    }

    private static void ResetAttemptCount()
    {
        foreach (var location in s_locationAttemptCount.Keys)
        {
            SaveManager.Existing?.Remove(location);
        }
        s_locationAttemptCount.Clear();
    }

    private static AdConfig.AdEntry EntryAt(string location)
        => s_advertisements.Where(static service => Alive(service.Advertisement.Configuration)).SelectMany(static service => service.Advertisement.Configuration.Locations).FirstOrDefault(entry => entry.Location == location);

    private static void ForgetRequests()
    {
        AdRequestQueue.Forget();
        s_listOfAdServices.Clear();
        s_locationAttemptCount.Clear();
        s_toldReasons.Clear();
        (s_currentProcessingAdRequest, CurrentProcessingAdService, s_lastCachedRewardAd) = (null, null, AdConfig.AdEntry.Empty);
        (IsAttemptingToShowAd, LocationBeingShown, s_locationBeingCached, s_locationPrefix, s_viewLocation) = (false, "", "", "", "");
        (s_requestedReward, LastShownTime, CurrentAdType) = (0, 0, AdConfig.AdType.Interstitial);
    }
}
