using Roded.Analytics.Debugging;

namespace Roded.Workshop;

/// <summary>What would be told to a server, as it happens.</summary>
public sealed class TelemetryTab : ContentTab
{
    public override string ContentName => "Telemetry";

    protected override IContentElement CreateContent() => new DrawnContentElement(TelemetryConsole.Draw);
}
