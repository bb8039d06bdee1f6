namespace ZARQ.UI;

/// <summary>The treats of a scored activity. No activity shows it yet.</summary>
public class MinigameTreatCounterUIHandler : UIHandler
{
    public int CurrentScore => 0;

    /// <summary>From 0 to 1.</summary>
    public float ScoreFillPercentage => 0;
}
