using Roded.Advertising.Configurations;

namespace Roded.Advertising.Helpers;

/// <summary>The telemetry of an advertisement that was loaded or shown.</summary>
/// <param name="includeMediationData">Whether the service is told as a detail instead of being part of the name.</param>
public sealed class AdTelemetryData(string eventName, AdConfig.AdEntry adEntry, string serviceName, bool includeMediationData, string adDuration)
{
    public const string UNKNOWN_CODE = "UNKNOWN";

    public string EventName { get; } = string.IsNullOrEmpty(eventName) ? UNKNOWN_CODE : eventName;

    public AdConfig.AdEntry AdEntry => adEntry;

    public string ServiceName { get; } = string.IsNullOrEmpty(serviceName) ? UNKNOWN_CODE : serviceName;

    public bool IncludeMediationData => includeMediationData;

    public string AdDuration { get; } = adDuration ?? "";
}
