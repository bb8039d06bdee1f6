namespace ZARQ.UI;

/// <summary>A bar with stars to reach. No activity shows it yet.</summary>
public class HighscoreCounterUIHandler : UIHandler
{
    public int StarsReached => 0;

    /// <summary>From 0 to 1.</summary>
    public float CurrentScoreRatio => 0;
}
