using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Drives up to the object, then throws the net.</summary>
public class VehicleToAmbluoNettingAction : CharacterAction
{
    public override bool CanTriggerAction(Character character, WorldObject worldObject)
        => character.CharacterContext is { } context && context.CanTransitionToState(eCharacterStateID.MOVING);

    public override void TriggerAction(Character character)
    {
        if (character.CharacterContext is { } context && character.CharacterBehaviourHandler?.CurrentWorldObject is { } target)
        {
            character.ManualMoveDestination = target.Transform.Position;
            context.AddStateToActionQueue(eCharacterStateID.MOVING);
            context.AddStateToActionQueue(eCharacterStateID.NETTING);
            context.GoToNextStateInQueue();
        }
    }
}
