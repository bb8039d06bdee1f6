using System;
using System.Collections.Generic;
using System.Globalization;
using Roded.Advertising.Configurations;
using Roded.Analytics;
using Roded.Flow;
using Roded.Saving;

namespace Roded.Advertising.Helpers;

/// <summary>Tells telemetry what was shown, where and for how long.</summary>
public static class AdvertisementTelemetry
{
    private static readonly Dictionary<AdConfig.AdType, string> s_countKeys = new()
    {
        [AdConfig.AdType.Reward] = "REWARD_WATCHED_COUNT",
        [AdConfig.AdType.Interstitial] = "INTERSTITIAL_WATCHED_COUNT",
        [AdConfig.AdType.Video] = "VIDEO_WATCHED_COUNT",
        [AdConfig.AdType.HubButton] = "HUB_BUTTON_WATCHED_COUNT",
    };

    public static void SaveAdCount(AdConfig.AdType type)
    {
        if (s_countKeys.TryGetValue(type, out var key) && SaveManager.Existing is { } saves)
        {
            var count = saves.Load(key, 0) + 1;
            saves.Save(key, count, allowICloud: true);
            RodedTelemetry.SetUserProperty(key, count.ToString(CultureInfo.InvariantCulture));
        }
        RodedTelemetry.UpdateUserProperties();
    }

    internal static void LogRequest(AdConfig.AdEntry entry, string service, string errorCode) => Log("ADDISPLAYREQUEST", entry, service, 0, ("error_code", errorCode));

    internal static void Log(string name, AdConfig.AdEntry entry, string service, double seconds, params ReadOnlySpan<(string Name, string Value)> more)
    {
        var parameters = new Dictionary<string, string>
        {
            ["view"] = FlowManager.Existing?.CurrentView?.Key ?? "",
            ["custom"] = "True",
            ["ad_type"] = entry.Type.ToString().ToUpperInvariant(),
            ["provider"] = service,
            ["location_name"] = entry.Location,
            ["duration"] = seconds.ToString("0.###", CultureInfo.InvariantCulture),
            ["previous_network"] = AdvertisementHelper.LastServedService.Length > 0 ? AdvertisementHelper.LastServedService : "FIRST_IMPRESSION",
        };
        foreach (var (key, value) in more)
        {
            parameters[key] = value;
        }
        RodedTelemetry.LogEvent(name, parameters, ignoreWhitelist: false);
    }
}
