namespace ZARQ.Telemetry;

/// <summary>Keeps the facts about prizes that were won. It does not know any yet.</summary>
public sealed class RewardTelemetryTracker : TelemetryTracker;
