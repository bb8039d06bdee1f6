using System;
using Engine.Objects;
using Roded.Advertising.Debugging;
using Roded.Advertising.Services;
using Roded.Timing;

namespace Roded.Advertising.Helpers;

/// <summary>Says when it is time for another one, a while after the last was closed. The first is never its business.</summary>
public static class TimedAdService
{
    public const string LocationName = AdvertisementLocationName.TimedAd;

    private static TimedAd s_timedAd;

    /// <summary>Raised with the occasion.</summary>
    public static event Action<string> TimedAdReady;

    /// <summary>Once all services are there, and again when one comes later.</summary>
    public static void Init()
    {
        AdvertisementStatusHandler.UnRegisterAdvertisementCallbacks(OnAdStatusReceived);
        AdvertisementStatusHandler.RegisterAdvertisementCallbacks(OnAdStatusReceived);
    }

    internal static void Forget()
    {
        CleanUpTimedAd();
        TimedAdReady = null;
    }

    private static void OnAdStatusReceived(AdStatusListener adService)
    {
        if (adService.Status == AdvertisementServiceStatus.AdDisplayed)
        {
            CleanUpTimedAd();
        }
        else if (adService.Status is AdvertisementServiceStatus.AdClosedByUser or AdvertisementServiceStatus.AdDismissed)
        {
            RequestTimedAd();
        }
    }

    private static void RequestTimedAd()
    {
        if (AdvertisementHelper.Configuration.TimedAdInterval >= 1)
        {
            CleanUpTimedAd();
            s_timedAd = new TimedAd(LocationName);
        }
    }

    private static void CleanUpTimedAd()
    {
        s_timedAd?.CleanUp();
        s_timedAd = null;
    }

    private static void PreloadAdvertisement(string location)
    {
        AdvertisementHelper.OnPreloadResult += OnPreloadComplete;
        AdvertisementHelper.PreloadAdvertisement(location, ignorePlaytimeTimer: false);
    }

    private static void OnPreloadComplete(bool result, string location)
    {
        if (location != LocationName)
        {
            // Another service's advertisement.
            return;
        }
        AdvertisementHelper.OnPreloadResult -= OnPreloadComplete;
        AdvertisementConsole.LogServiceResponse(AdvertisementConsole.eLevel.INFO, $"{(result ? "something" : "nothing")} is there for {location}");
        if (result)
        {
            Guard.Raise(TimedAdReady, LocationName);
            RequestTimedAd();
        }
    }

    /// <summary>The next one. It is tried again and again until something is shown.</summary>
    private sealed class TimedAd
    {
        private readonly string _location;
        private readonly AutoTimer _adTimer;

        public TimedAd(string location)
        {
            _location = location;
            _adTimer = new AutoTimer(AdvertisementHelper.Configuration.TimedAdInterval);
            _adTimer.Completed += OnAdTimerCompleted;
            _adTimer.Start();
        }

        public void CleanUp() => _adTimer.Dispose();

        private void OnAdTimerCompleted(ITimer timer)
        {
            PreloadAdvertisement(_location);
            timer.Start();
        }
    }
}
