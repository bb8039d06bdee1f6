using Roded.Analytics.Debugging;

namespace Roded.Workshop;

/// <summary>What would be told to a server, as it happens.</summary>
public sealed class TelemetryTab : SerializableTab
{
    public override string ContentName => "Telemetry";

    public override void Draw() => TelemetryConsole.Draw();
}
