namespace ZARQ.Telemetry;

/// <summary>What a race writes into its world object, for the report.</summary>
public static class RaceFacts
{
    public const string Opponent = "RaceOpponent";
    public const string Won = "RaceWon";
    public const string TrackLayout = "RaceTrackLayout";
    public const string OpponentSpeedPercent = "RaceOpponentDifficulty";
}
