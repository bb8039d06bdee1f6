namespace ZARQ.Telemetry;

/// <summary>Reports how the player has left the page about new content.</summary>
public sealed class CloseNewContentTelemetryTracker : TelemetryTracker
{
    /// <param name="duration">Whole seconds that the page was open.</param>
    /// <param name="exitPoint">"back", or where the page led.</param>
    public void TriggerEvent(int duration, string exitPoint, bool isVideoSkipped)
        => global::Telemetry.CloseNewContentPopUp(Text(duration), exitPoint, isVideoSkipped.ToString());
}
