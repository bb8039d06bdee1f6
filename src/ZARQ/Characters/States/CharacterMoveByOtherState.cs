using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Something else moves the pup: a seesaw, a ride, a lift.</summary>
public class CharacterMoveByOtherState : CharacterState
{
    /// <summary>Takes the button to the other pups away for as long.</summary>
    [Authored]
    protected bool _toggleCharacterTray;
}
