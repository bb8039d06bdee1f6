using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Telemetry;

/// <summary>Tells what the bikers have broken, and what waits to be mended.</summary>
public sealed class FixableTelemetryTracker : TelemetryTracker
{
    private static string Location => Lower(Locator.Get<SandboxAreaService>()?.CurrentLocation ?? Worlds.Location.None);

    public void SendFixableBrokenEvent(WorldObjectData worldObjectData) => global::Telemetry.FixableBroken(worldObjectData.TelemetryName, Location);

    public void SendFixableAlertEvent(WorldObjectData worldObjectData) => global::Telemetry.FixableAlert(worldObjectData.TelemetryName, Location);
}
