namespace ZARQ.Telemetry;

/// <summary>The keys of the values that a race writes into the data of its world object, for the report.</summary>
public static class RaceFacts
{
    public const string Opponent = "RaceOpponent";
    public const string Won = "RaceWon";
    public const string TrackLayout = "RaceTrackLayout";
    public const string OpponentSpeedPercent = "RaceOpponentDifficulty";
}
