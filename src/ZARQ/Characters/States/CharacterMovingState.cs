namespace ZARQ.Characters;

/// <summary>The pup goes where the player wants it.</summary>
public class CharacterMovingState : CharacterState
{
}
