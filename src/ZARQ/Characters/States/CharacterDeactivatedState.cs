namespace ZARQ.Characters;

/// <summary>This form of the pup is not there.</summary>
public class CharacterDeactivatedState : CharacterState
{
}
