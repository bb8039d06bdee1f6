using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>The pup begins the interaction of the world object.</summary>
public class CharacterInteractionAction : CharacterAction
{
    public override bool CanTriggerAction(Character character, WorldObject worldObject)
        => character.CharacterContext is { } context && context.CanTransitionToState(eCharacterStateID.INTERACTION);

    public override void TriggerAction(Character character) => character.CharacterContext?.SetState(eCharacterStateID.INTERACTION);
}
