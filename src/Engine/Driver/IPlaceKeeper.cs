namespace Engine.Driver;

/// <summary>For components whose object can't be set down elsewhere at any time.</summary>
public interface IPlaceKeeper
{
    /// <summary>What it is doing where it is, such as "works at the well"; null while it is free to go.</summary>
    string? Occupation { get; }
}
