namespace ZARQ.Flow;

/// <summary>The view in which one plays in the town.</summary>
public interface ITownView
{
    /// <summary>The player isn't in the middle of an activity.</summary>
    bool IsIdle { get; }
}
