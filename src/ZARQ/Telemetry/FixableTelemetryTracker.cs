using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Telemetry;

/// <summary>Reports the things that the bikers have broken, and those that wait for a repair.</summary>
public sealed class FixableTelemetryTracker : TelemetryTracker
{
    private static string Location => Lower(Locator.Get<SandboxAreaService>()?.CurrentLocation ?? Worlds.Location.None);

    public void SendFixableBrokenEvent(WorldObjectData worldObjectData) => global::Telemetry.FixableBroken(worldObjectData.TelemetryName, Location);

    public void SendFixableAlertEvent(WorldObjectData worldObjectData) => global::Telemetry.FixableAlert(worldObjectData.TelemetryName, Location);
}
