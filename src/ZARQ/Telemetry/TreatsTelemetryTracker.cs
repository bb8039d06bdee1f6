using ZARQ.Worlds;

namespace ZARQ.Telemetry;

/// <summary>Counts the treats of each location.</summary>
public static class TreatsTelemetryTracker
{
    public static int GetCount(Location location, bool isCollected, bool isSinceLastReset) => 0;
}
