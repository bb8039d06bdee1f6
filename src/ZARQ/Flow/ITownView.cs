namespace ZARQ.Flow;

/// <summary>The view in which one plays in the town.</summary>
public interface ITownView
{
    /// <summary>Nobody is in the middle of something.</summary>
    bool IsIdle { get; }
}
