using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Advertising.Services;

public enum AdvertisementServiceStatus
{
    Unknown = 0,
    AdCacheRequested = 1,
    AdDisplayRequested = 2,
    AdDisplayTimedOut = 3,
    AdDisplayed = 4,
    AdClosedByUser = 5,
    AdDisplayFailed = 6,
    AdDismissed = 7,
    AdCacheSucess = 8,
    AdCacheFailed = 9,
    AdCacheTimedOut = 10,
    AdClickedByUser = 11,
    AdPaused = 12,
    AdPlaying = 13,
    AdStopped = 14,
    AdRewardRecieved = 15,
    AdStatusCheck = 16,
}

/// <summary>What a service is doing, and who wants to know it.</summary>
public sealed class AdStatusListener(string serviceName)
{
    // Places where any of them has shown something in this run, the latest first.
    private static readonly LinkedList<string> s_locationsServed = new();

    public event Action<AdStatusListener> AdStatusReceived;

    public string ServiceName { get; } = serviceName;

    public AdvertisementServiceStatus Status { get; private set; }

    public string LastShownLocation { get; private set; } = "";

    /// <summary>Everything it has is being loaded anew.</summary>
    public bool RefreshRequested { get; set; }

    /// <summary>It was the last that showed something.</summary>
    public bool DidSucceedLastAttempt { get; set; }

    public static bool DidShowAdAtLocation(string location) => s_locationsServed.Contains(location);

    public void SendServiceStatus(AdvertisementServiceStatus status, string location)
    {
        Status = status;
        if (status == AdvertisementServiceStatus.AdDisplayed)
        {
            s_locationsServed.Remove(location);
            s_locationsServed.AddFirst(location);
            LastShownLocation = location;
        }
        Guard.Raise(AdStatusReceived, this);
    }

    internal static void Forget() => s_locationsServed.Clear();
}

/// <summary>A service that is there, by its name.</summary>
public sealed record AdService(string ServiceName, AdWrapper Advertisement, AdStatusListener Listener);
