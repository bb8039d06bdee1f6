using System;
using Engine.Objects;
using Roded.Advertising.Services;
using Roded.Timing;

namespace Roded.Advertising.Helpers;

/// <summary>Says when it is time for another one, a while after the last was closed. The first is never its business.</summary>
public static class TimedAdService
{
    public const string LocationName = "TimedAd";

    private static AutoTimer s_timer;

    /// <summary>Told the occasion.</summary>
    public static event Action<string> TimedAdReady;

    internal static void Init()
    {
        foreach (var service in AdvertisementHelper.RegisteredServices)
        {
            service.Listener.AdStatusReceived -= OnAdStatusReceived;
            service.Listener.AdStatusReceived += OnAdStatusReceived;
        }
    }

    internal static void Forget()
    {
        CleanUpTimedAd();
        TimedAdReady = null;
    }

    private static void OnAdStatusReceived(AdStatusListener service)
    {
        if (service.Status == AdvertisementServiceStatus.AdDisplayed)
        {
            CleanUpTimedAd();
        }
        else if (service.Status is AdvertisementServiceStatus.AdClosedByUser or AdvertisementServiceStatus.AdDismissed)
        {
            RequestTimedAd();
        }
    }

    private static void RequestTimedAd()
    {
        CleanUpTimedAd();
        if (AdvertisementHelper.Configuration.TimedAdInterval < 1)
        {
            return;
        }
        s_timer = new AutoTimer(AdvertisementHelper.Configuration.TimedAdInterval);
        s_timer.Completed += static timer =>
        {
            AdvertisementHelper.OnPreloadResult += OnPreloadComplete;
            AdvertisementHelper.PreloadAdvertisement(LocationName, ignorePlaytimeTimer: false);
            ((AutoTimer)timer).Start();
        };
        s_timer.Start();
    }

    private static void OnPreloadComplete(bool result, string location)
    {
        if (location != LocationName)
        {
            return;
        }
        AdvertisementHelper.OnPreloadResult -= OnPreloadComplete;
        if (result)
        {
            Guard.Raise(TimedAdReady, LocationName);
            RequestTimedAd();
        }
    }

    private static void CleanUpTimedAd()
    {
        s_timer?.Dispose();
        s_timer = null;
    }
}
