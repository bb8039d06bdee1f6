namespace ZARQ.Characters;

/// <summary>Leans the pup into the bends of a track.</summary>
public class CharacterRacingOrientationOffsetController : BaseCharacterController
{
    public bool IsEnabled { get; set; }
}
