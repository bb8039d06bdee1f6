using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Advertising.Configurations;
using Roded.Advertising.Debugging;
using Roded.Advertising.Services;
using Roded.Advertising.Utilities;
using Roded.Networking;
using Roded.Saving;

namespace Roded.Advertising.Helpers;

/// <summary>One request after the other is worked on, and each has an end.</summary>
public static partial class AdvertisementHelper
{
    // The services that are still to be asked for the present request.
    private static readonly Queue<AdService> s_listOfAdServices = new();

    private static AdRequest s_currentProcessingAdRequest;
    private static AdConfig.AdEntry s_lastCachedRewardAd = AdConfig.AdEntry.Empty;
    private static string s_locationBeingCached = "", s_locationPrefix = "", s_viewLocation = "";
    private static float s_requestedReward;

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
            // Nothing is shown while the day's limit is reached, so the next day must be noticed here.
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
            // Looking for a reward ahead is worth it only with services that sell for others.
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
        if (isReward)
        {
            RewardAdsTelemetry.UpdateRewardedAdsEligibility(false);
        }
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

    // A service that answers twice, or after its time, says nothing new.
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
            // The service that was shown last doesn't begin again.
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
            : !ConfiguredServices.Any() ? NoService
            : request.IsPreload ? null
            : s_viewLocation != CurrentView ? "the player has gone on to another screen"
            // The game's answer may depend on the place, which is known by now.
            : IsAttemptingToShowAd && !CanShowAdvertisements() ? "the game doesn't want it now"
            : null;

    private static void Tell(string log) => AdvertisementConsole.LogMessage(AdvertisementConsole.eLevel.INFO, log);

    private static int IncreaseAttempt()
    {
        if (LocationBeingShown.Length == 0)
        {
            return 0;
        }
        s_locationAttemptCount[LocationBeingShown] = LoadAttempt(LocationBeingShown) + 1;
        SaveAttempt(LocationBeingShown);
        return s_locationAttemptCount[LocationBeingShown];
    }

    private static void SaveAttempt(string locationName) => SaveManager.Existing?.Save(locationName, s_locationAttemptCount[locationName], allowICloud: true);

    private static void ResetAttemptCount()
    {
        foreach (var location in s_locationAttemptCount.Keys)
        {
            SaveManager.Existing?.Remove(location);
        }
        s_locationAttemptCount.Clear();
    }
}
