using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Slows down against the object.</summary>
public class CharacterPushAction : CharacterAction
{
    public override bool CanTriggerAction(Character character, WorldObject worldObject)
        => character.CurrentStateID == eCharacterStateID.MOVING;

    public override void TriggerAction(Character character) => character.GetCharacterController<CharacterSpeedController>()?.TriggerSlowdown();
}
