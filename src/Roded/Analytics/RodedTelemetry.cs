using System.Collections.Generic;

namespace Roded.Analytics;

/// <summary>Where all events go that tell how the game is played.</summary>
public static class RodedTelemetry
{
    /// <param name="parameters">May be null.</param>
    /// <param name="ignoreWhitelist">Sent even if nobody asked for events of this name.</param>
    public static void LogEvent(string eventName, Dictionary<string, string> parameters, bool ignoreWhitelist)
    {
        // No service listens yet.
    }
}
