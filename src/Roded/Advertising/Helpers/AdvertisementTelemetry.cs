using System.Globalization;
using System.Linq;
using Roded.Advertising.Configurations;
using Roded.Analytics;
using Roded.Flow;
using Roded.Saving;

namespace Roded.Advertising.Helpers;

/// <summary>Tells telemetry which advertisements were shown, where and for how long, and counts them.</summary>
public static class AdvertisementTelemetry
{
    public const string AD_PROMPT = "ADPROMPT";
    public const string RewardWatchedSaveKey = "REWARD_WATCHED_COUNT";
    public const string InterstitialWatchedSaveKey = "INTERSTITIAL_WATCHED_COUNT";
    public const string VideoWatchedSaveKey = "VIDEO_WATCHED_COUNT";
    public const string HubButtonWatchedSaveKey = "HUB_BUTTON_WATCHED_COUNT";

    private static int m_RewardWatched, m_InterWatched, m_VideoWatched, m_HubButtonWatched;

    public static void LoadAdWatchedCount()
    {
        m_RewardWatched = Load(RewardWatchedSaveKey, m_RewardWatched);
        m_InterWatched = Load(InterstitialWatchedSaveKey, m_InterWatched);
        m_VideoWatched = Load(VideoWatchedSaveKey, m_VideoWatched);
        m_HubButtonWatched = Load(HubButtonWatchedSaveKey, m_HubButtonWatched);
    }

    public static void SaveAdCount(AdConfig.AdType type)
    {
        switch (type)
        {
            case AdConfig.AdType.Reward:
                Save(RewardWatchedSaveKey, ++m_RewardWatched);
                break;
            case AdConfig.AdType.Interstitial:
                Save(InterstitialWatchedSaveKey, ++m_InterWatched);
                break;
            case AdConfig.AdType.Video:
                Save(VideoWatchedSaveKey, ++m_VideoWatched);
                break;
            case AdConfig.AdType.HubButton:
                Save(HubButtonWatchedSaveKey, ++m_HubButtonWatched);
                break;
        }
        RodedTelemetry.UpdateUserProperties();
    }

    public static TelemetryEvent GetTelemetryEvent(AdTelemetryData data)
    {
        var service = data.EventName == AD_PROMPT && AdvertisementHelper.LastSuccessfulAdService is { } last ? last.ServiceName : data.ServiceName;
        var type = data.AdEntry.Type?.ToUpperInvariant() ?? "";
        var view = FlowManager.Existing?.CurrentView?.Key ?? "";
        TelemetryEvent told;
        if (!data.IncludeMediationData)
        {
            string[] parts = [data.EventName, type, data.AdEntry.Location?.ToUpperInvariant() ?? "", service, AdvertisementHelper.SecondaryAdService];
            told = new TelemetryEvent(string.Join('.', parts[^1].Length > 0 ? parts : parts.SkipLast(1)));
            told.AddParameter("view", view);
            told.AddParameter("custom", bool.TrueString);
            return told;
        }
        // If the service sells for others, its name is added once.
        var mediator = "";
        if (AdvertisementHelper.SecondaryAdService.Length > 0)
        {
            (mediator, service, AdvertisementHelper.SecondaryAdService) = (service, AdvertisementHelper.SecondaryAdService, "");
        }
        told = new TelemetryEvent(data.EventName);
        told.AddParameter("view", view);
        told.AddParameter("custom", bool.TrueString);
        if (mediator.Length > 0)
        {
            told.AddParameter("mediationService", mediator);
        }
        told.AddParameter("ad_type", type);
        told.AddParameter("provider", service);
        told.AddParameter("location_name", data.AdEntry.Location ?? "");
        if (data.AdDuration.Length > 0)
        {
            told.AddParameter("duration", data.AdDuration);
        }
        return told;
    }

    public static void LogEvent(TelemetryEvent telemetryEvent)
    {
        if (telemetryEvent is not null)
        {
            RodedTelemetry.LogEvent(telemetryEvent, ignoreWhitelist: false);
        }
    }

    /// <summary>Logs the event with another detail, if there is one.</summary>
    internal static void Log(AdTelemetryData data, string detail, string value)
    {
        var told = GetTelemetryEvent(data);
        if (detail is not null)
        {
            told.AddParameter(detail, value);
        }
        LogEvent(told);
    }

    internal static void Forget() => m_RewardWatched = m_InterWatched = m_VideoWatched = m_HubButtonWatched = 0;

    private static int Load(string key, int known) => SaveManager.Existing?.Load(key, known) ?? known;

    private static void Save(string key, int count)
    {
        SaveManager.Existing?.Save(key, count, allowICloud: true);
        RodedTelemetry.SetUserProperty(key, count.ToString(CultureInfo.InvariantCulture));
    }
}
