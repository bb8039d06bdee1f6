using System;

namespace Roded.RodedNetwork.Apps;

public static class AppFilter
{
    /// <summary>Whether another game of the maker is on this device, by its code.</summary>
    public static bool IsAppInstalled(string appAcronym)
        => RodedNetworkService.IsReady && !string.IsNullOrEmpty(appAcronym) && Array.IndexOf((RodedNetworkService.UserTelemetry.ListOfInstalledApps ?? "").Split(','), appAcronym) >= 0;
}
