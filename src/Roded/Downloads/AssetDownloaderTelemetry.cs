using System.Collections.Generic;
using System.Linq;
using Roded.Analytics;
using Roded.Debugging;

namespace Roded.Downloads;

/// <summary>Why the lists could not be brought up to date: the names are those of the events.</summary>
public enum ManifestErrors
{
    InternetNotAvailable = 0,
    ServerManifestMissing = 1,
    ServerMissingFile = 2,
    ServerNotAvailable = 3,
}

public static class AssetDownloaderTelemetry
{
    /// <param name="parameters">May be null.</param>
    public static void LogEvent(string eventName, Dictionary<string, string> parameters)
    {
        Devorni.Log(nameof(AssetDownloaderTelemetry), string.Concat((parameters ?? []).Select(static pair => $"\n  <color=cyan><b>{pair.Key}</b>: {pair.Value}</color>").Prepend($"<color=cyan>Logging Event: {eventName}</color>")));
        RodedTelemetry.LogEvent(eventName, parameters, ignoreWhitelist: false);
    }
}
