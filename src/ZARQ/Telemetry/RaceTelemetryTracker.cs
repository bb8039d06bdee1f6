namespace ZARQ.Telemetry;

/// <summary>Counts what a racer does with the buttons of a race. There are no races yet, so there is never a record.</summary>
public sealed class RaceTelemetryTracker : TelemetryTracker
{
    // What a race writes into its world object, for the report.
    public const string RACE_OPPONENT_KEY = "RaceOpponent";
    public const string RACE_WON_KEY = "RaceWon";
    public const string RACE_TRACK_LAYOUT_KEY = "RaceTrackLayout";
    public const string RACE_OPPONENT_SPEED_PERCENT_KEY = "RaceOpponentDifficulty";

    /// <summary>The race that runs or has just ended; null when there is none.</summary>
    public RaceTelemetryData Data { get; set; }

    /// <summary>Lets go of the buttons.</summary>
    public void CleanupUIHandler()
    {
    }

    public sealed class RaceTelemetryData
    {
        public int StuntUIShown { get; set; }

        public int StuntUIPressed { get; set; }

        public int BoostUIPressed { get; set; }
    }
}
