namespace ZARQ.Characters;

/// <summary>The pup goes to a world object; what it does there comes next.</summary>
public class CharacterMoveToTargetState : CharacterState
{
}
