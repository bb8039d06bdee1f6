/*
 * Turns each WorldResetGameEvent into one telemetry record. Initialize subscribes to the event and
 * joins the names of the valid worlds, and OnWorldReset handles what arrives from then on. The
 * counter, the set and the detail text grow over the life of the tracker. A reset of a single
 * location updates them before the record is sent, so the record includes the reset that caused
 * it, while a full reset only reports their present values.
 */
using System.Collections.Generic;
using System.Globalization;
using ZARQ.GameScene;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Telemetry;

/// <summary>Reports each reset of one place or all places, with the activities that had been completed there.</summary>
public sealed class WorldResetTelemetryTracker : TelemetryTracker
{
    private const string TRIGGER_RESET_LOCATION_FOR_NIGHTLY_RESET = "midnight";
    private const string STRING_APPEND_FORMAT = "{0}, {1}";

    private readonly HashSet<Location> m_AllLocationsResettedThisSession = [];

    /// <summary>
    /// Counts repeats, unlike the detail text: resets of A, B and A give 3 here and "A, B" there.
    /// </summary>
    private int m_NumberOfLocationsResettedThisSession;
    private string m_nb_locations_reset_detail = "";
    private string m_AllWorldsString = "";

    public override void Initialize()
    {
        base.Initialize();
        Hear<WorldResetGameEvent>(OnWorldReset);
        m_AllWorldsString = string.Join(", ", GameConstants.ValidWorlds.ConvertAll(static world => (string)world));
    }

    private void OnWorldReset(WorldResetGameEvent reset)
    {
        // Leaving before the counters change means that a reset triggered by the FTUX is neither
        // counted nor sent.
        if (reset.IsTriggeredByFtux || Locator.Get<SandboxSaveService>() is not { } saves)
        {
            return;
        }
        if (!reset.IsFullReset)
        {
            // Add returns false for a location already in the set, so the text keeps the order of
            // first resets.
            if (m_AllLocationsResettedThisSession.Add(reset.ResetLocation))
            {
                m_nb_locations_reset_detail = m_nb_locations_reset_detail.Length == 0
                    ? reset.ResetLocation.ToString()
                    : string.Format(CultureInfo.InvariantCulture, STRING_APPEND_FORMAT, m_nb_locations_reset_detail, reset.ResetLocation);
            }
            m_NumberOfLocationsResettedThisSession++;
        }
        // As it was before the reset; empty where nobody keeps count.
        var done = (reset.IsFullReset ? saves.SandboxInfoHandler.PreviousTotalActivityStats : saves.SandboxInfoHandler.GetAreaInfoHandler(reset.ResetLocation)?.PreviousActivityStats)
            ?? new SandboxInfoHandler.ActivityStats();
        global::Telemetry.LocationReset(
            trigger_reset_location: reset.IsFullReset ? TRIGGER_RESET_LOCATION_FOR_NIGHTLY_RESET : reset.ResetLocation.ToString(),
            trigger_reset_location_detail: Text(reset.TreatsCollectedInLocationSinceReset),
            trigger_reset_midnight: reset.IsFullReset.ToString(),
            nb_locations_reset: Text(m_NumberOfLocationsResettedThisSession),
            nb_locations_reset_detail: m_nb_locations_reset_detail,
            nb_total_activities_completed: Text(done.m_CompletedNonRepeatableActivities),
            list_total_activities_completed: done.GetCompletedNonRepeatableActivitiesDetails(),
            nb_total_activities_present: Text(done.m_TotalNonRepeatableActivities),
            world: reset.IsFullReset ? m_AllWorldsString : GameConstants.GetWorld(reset.ResetLocation));
    }
}
