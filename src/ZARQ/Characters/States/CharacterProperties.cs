namespace ZARQ.Characters;

/// <summary>The settings of a pup that activities change for a while.</summary>
public sealed class CharacterProperties
{
    /// <summary>The pup drops the thing that it carries when it is tapped.</summary>
    public bool CanDropItemOnTouch { get; set; } = true;

    public void ResetData() => CanDropItemOnTouch = true;
}
