using Engine.Objects;

namespace ZARQ.Minigames;

/// <summary>How hard a minigame is, from the first time it is played to the hundredth.</summary>
public abstract class MinigameDifficultyData : DataAsset
{
    /// <summary>The name of the difficulty that the next run uses.</summary>
    public abstract string GetCurrentDifficultyString();
}
