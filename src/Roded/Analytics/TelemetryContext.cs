using System.Collections.Generic;

namespace Roded.Analytics;

/// <summary>Collects the events of one screen, and sends them when the screen closes.</summary>
public sealed class TelemetryContext(string contextName, bool trackTelemetry)
{
    private readonly List<TelemetryEvent> _contextEvents = [];

    public string ContextName { get; } = contextName;

    public bool TrackTelemetry { get; } = trackTelemetry;

    public void AddEvent(TelemetryEvent telemetryEvent)
    {
        if (telemetryEvent.IsUniqueEvent)
        {
            ClearEvents();
        }
        _contextEvents.Add(telemetryEvent);
    }

    public void ClearEvents() => _contextEvents.Clear();

    public void LogEvents()
    {
        foreach (var telemetryEvent in _contextEvents.ToArray())
        {
            RodedTelemetry.LogEvent(telemetryEvent, ignoreWhitelist: false);
        }
    }
}
