using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>The pup drops the thing that it carries.</summary>
public class CharacterDropItemAction : CharacterAction
{
    public override bool CanTriggerAction(Character character, WorldObject worldObject)
        => character.CurrentStateID != eCharacterStateID.PICKUP && character.CharacterProperties.CanDropItemOnTouch
            && character.GetCharacterController<BasePickupController>() is { AreSlotsFull: true };

    public override void TriggerAction(Character character) => character.GetCharacterController<BasePickupController>()?.TryDropItem();
}
