namespace ZARQ.Telemetry;

/// <summary>Lasting facts about a player's game. Nobody collects them yet.</summary>
public static class TelemetryCustomUserPropertiesHandler
{
    public static void ResetAllCustomUserProperties()
    {
    }
}
