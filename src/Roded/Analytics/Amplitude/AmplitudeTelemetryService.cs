using System.Collections.Generic;
using Roded.Analytics.Services;

namespace Roded.Analytics.Amplitude;

/// <summary>Decides which events go to the analytics server, and keeps the facts that go with them.</summary>
public sealed class AmplitudeTelemetryService : TelemetryService
{
    private readonly Dictionary<string, object> s_userProperties = [];

    public override string Name => nameof(Amplitude);

    public override void Initialize(string saveManagerKey)
    {
        Enabled = false;
        if (!IsInitialized)
        {
            base.Initialize(saveManagerKey);
        }
    }

    public override void StartTimedEvent(string eventName, Dictionary<string, string> parameters)
    {
    }

    public override void EndTimedEvent(string eventName, Dictionary<string, string> parameters)
    {
    }

    public override void SetUserProperty(string key, string value)
    {
        if (!string.IsNullOrEmpty(key) && value is not null)
        {
            s_userProperties[key] = value;
        }
    }

    /// <summary>Only stops sending the property: the server keeps its last value.</summary>
    public override void RemoveUserProperty(string key)
    {
        if (!string.IsNullOrEmpty(key))
        {
            s_userProperties.Remove(key);
        }
    }

    public override void UpdateUserProperties()
    {
        if (AmplitudeWrapper.Initialized)
        {
            AmplitudeClient.Instance.SetUserProperties(s_userProperties);
        }
    }

    public override void AddUserProperty(string key, Dictionary<string, string> parameters) => AmplitudeClient.Instance.AddUserProperty(key, parameters.ToObjValue());

    public override void AppendUserProperty(string key, Dictionary<string, string> parameters) => AmplitudeClient.Instance.AppendUserProperty(key, parameters.ToObjValue());

    public override bool CanQueueEvents() => QueuedEvents is not null;

    public override bool CanLogEvent(string eventName) => IsEventAllowed(eventName) && !IsEventBlocked(eventName);

    public override void LogEvent(string eventName, Dictionary<string, string> parameters)
    {
        UpdateUserProperties();
        AmplitudeWrapper.LogEvent(eventName, parameters);
    }

    private static bool IsEventAllowed(string eventName) => IsEventListed(eventName, AmplitudeWrapper.Configuration.TelemetryWhitelist);

    private static bool IsEventBlocked(string eventName) => IsEventListed(eventName, AmplitudeWrapper.Configuration.TelemetryBlacklist);
}
