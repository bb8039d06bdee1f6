using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Throws a net over the object.</summary>
public class NetCharacterAction : CharacterAction
{
    public override bool CanTriggerAction(Character character, WorldObject worldObject)
        => character.CharacterContext is { } context && context.CanTransitionToState(eCharacterStateID.NETTING);

    public override void TriggerAction(Character character) => character.CharacterContext?.SetState(eCharacterStateID.NETTING);
}
