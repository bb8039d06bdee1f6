namespace ZARQ.UI;

/// <summary>A row of dots, one for each point to reach. No activity shows it yet.</summary>
public class MinigameUIHandler : UIHandler
{
    public int Score => 0;

    /// <summary>From 0 to 1.</summary>
    public float ScoreFillPercentage => 0;
}
