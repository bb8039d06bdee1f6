using System.Collections.Generic;

namespace Roded.Analytics;

/// <summary>What happened on one screen belongs together.</summary>
public sealed record TelemetryContext(string ContextName, bool TrackTelemetry);

/// <summary>Where all events go that tell how the game is played. No service listens yet.</summary>
public static class RodedTelemetry
{
    /// <param name="parameters">May be null.</param>
    /// <param name="ignoreWhitelist">Sent even if nobody asked for events of this name.</param>
    public static void LogEvent(string eventName, Dictionary<string, string> parameters, bool ignoreWhitelist)
    {
    }

    public static void StartContext(TelemetryContext context)
    {
    }

    /// <summary>Sends what the newest context collected.</summary>
    public static void EndContext()
    {
    }

    public static void StartTimedEvent(string eventName, Dictionary<string, string> parameters, bool ignoreWhitelist)
    {
    }

    public static void EndTimedEvent(string eventName, Dictionary<string, string> parameters, bool ignoreWhitelist)
    {
    }
}
