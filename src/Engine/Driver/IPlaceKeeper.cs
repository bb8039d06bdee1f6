namespace Engine.Driver;

/// <summary>For components whose object can't be set down elsewhere at any time.</summary>
public interface IPlaceKeeper
{
    /// <summary>The current activity, such as "works at the well"; null for a pup that is free to go.</summary>
    string? Occupation { get; }
}
