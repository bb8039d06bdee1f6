namespace ZARQ.Characters;

/// <summary>What activities change about a pup for a while.</summary>
public sealed class CharacterProperties
{
    /// <summary>A tap on the pup makes it put down what it carries.</summary>
    public bool CanDropItemOnTouch { get; set; } = true;

    public void ResetData() => CanDropItemOnTouch = true;
}
