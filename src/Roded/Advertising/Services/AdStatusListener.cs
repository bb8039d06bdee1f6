using System;
using Engine.Objects;
using Roded.Advertising.Helpers;
using Roded.Advertising.Utilities;

namespace Roded.Advertising.Services;

/// <summary>What a service is doing, and who wants to know it.</summary>
public sealed class AdStatusListener(string serviceName)
{
    public const string DefaultServiceName = "DEFAULT";
    public const int DefaultWaitTime = 10;

    /// <summary>Stands for no service in particular.</summary>
    public static readonly AdStatusListener DefaultService = new(DefaultServiceName);

    private AdvertisementTimerTracker _advertisementServiceTimer;
    private AdService.Info _adInfo = AdService.Info.Empty with { ServiceName = serviceName };

    public event Action<AdStatusListener> AdStatusReceived;

    public AdService.Info AdInfo => _adInfo;

    /// <summary>What was told last.</summary>
    public AdvertisementServiceStatus Status { get; private set; }

    /// <summary>Everything it has is being loaded anew.</summary>
    public bool RefreshRequested { get; set; }

    /// <summary>It was the last that showed something.</summary>
    public bool DidSucceedLastAttempt { get; set; }

    public void SendServiceStatus(AdvertisementServiceStatus status)
    {
        Status = status;
        if (status == AdvertisementServiceStatus.AdDisplayed)
        {
            var location = AdvertisementHelper.LocationBeingShown;
            _adInfo.LocationsServed.Remove(location);
            _adInfo.LocationsServed.AddFirst(location);
            _adInfo.LastShownLocation = location;
            _adInfo.LastShownTime = Math.Truncate(AdUtils.GetUnixTimestamp());
            StopAdvertisementTimer();
        }
        Guard.Raise(AdStatusReceived, this);
    }

    /// <summary>Nobody waits longer than this for the service.</summary>
    public void StartAdvertisementTimer(AdvertisementTimerTracker.eTimerType timerType, float seconds)
    {
        StopAdvertisementTimer();
        _advertisementServiceTimer = new AdvertisementTimerTracker(seconds) { Listener = this };
        _advertisementServiceTimer.StartTimer(timerType);
    }

    public void StopAdvertisementTimer()
    {
        _advertisementServiceTimer?.StopTimer();
        _advertisementServiceTimer = null;
    }
}
