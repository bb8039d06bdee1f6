namespace ZARQ.Telemetry;

/// <summary>Times how long the prizes of a season take. It does not know any yet.</summary>
public sealed class SeasonalTelemetryTracker : TelemetryTracker;
