using System.Collections.Generic;

namespace Roded.Analytics;

/// <summary>An event with its details, before it is sent.</summary>
public sealed class TelemetryEvent(string eventName, bool isUniqueEvent)
{
    private readonly Dictionary<string, string> _parameters = [];

    public TelemetryEvent(string eventName) : this(eventName, isUniqueEvent: false)
    {
    }

    public string EventName { get; } = eventName;

    /// <summary>Takes the place of everything that its context has collected before.</summary>
    public bool IsUniqueEvent { get; } = isUniqueEvent;

    public Dictionary<string, string> GetParameters => _parameters;

    public void AddParameter(string key, string value) => _parameters[key] = value;

    public void RemoveParameter(string key) => _parameters.Remove(key);

    public void ClearParameters() => _parameters.Clear();
}

/// <summary>An event that waits until a service is ready to take it.</summary>
public sealed record QueuedEvent(string EventName, Dictionary<string, string> Parameters);
