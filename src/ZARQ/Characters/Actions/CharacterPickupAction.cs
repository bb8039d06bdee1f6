using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>The pup picks the world object up, and first drops the thing that it carries, if that is allowed.</summary>
public class CharacterPickupAction : CharacterAction
{
    [Authored]
    private CharacterDropItemAction m_DropItemAction;

    public override bool CanTriggerAction(Character character, WorldObject worldObject)
        => character.CharacterContext is { } context && context.CanTransitionToState(eCharacterStateID.PICKUP)
            && (character.GetCharacterController<BasePickupController>() is not { AreSlotsFull: true } || CanDrop(character));

    public override void TriggerAction(Character character)
    {
        if (CanDrop(character))
        {
            m_DropItemAction.TriggerAction(character);
        }
        character.CharacterContext?.SetState(eCharacterStateID.PICKUP);
    }

    private bool CanDrop(Character character)
        => Alive(m_DropItemAction) && m_DropItemAction.CanTriggerAction(character, character.CharacterBehaviourHandler?.CurrentWorldObject);
}
