using System;
using System.Collections.Generic;
using System.Linq;
using Roded.Advertising.Helpers;

namespace Roded.Advertising.Services;

/// <summary>The status of all services together.</summary>
public static class AdvertisementStatusHandler
{
    public static void RegisterAdvertisementCallbacks(Action<AdStatusListener> callback)
    {
        foreach (var service in AdvertisementHelper.RegisteredServices)
        {
            service.Listener.AdStatusReceived += callback;
        }
    }

    public static void UnRegisterAdvertisementCallbacks(Action<AdStatusListener> callback)
    {
        foreach (var service in AdvertisementHelper.RegisteredServices)
        {
            service.Listener.AdStatusReceived -= callback;
        }
    }

    public static void StopAdvertisementTimerForAllServices()
    {
        foreach (var service in AdvertisementHelper.RegisteredServices)
        {
            service.Listener.StopAdvertisementTimer();
        }
    }

    /// <param name="servicesToCheck">Where it doesn't hold the first service, the answer is no. Empty for any.</param>
    public static bool DidShowAdAtLocation(string location, IReadOnlyCollection<string> servicesToCheck)
        => AdvertisementHelper.RegisteredServices is [var first, ..]
            && (servicesToCheck is not { Count: > 0 } || servicesToCheck.Contains(first.ServiceName))
            && first.Listener.AdInfo.LocationsServed.Contains(location);
}
