using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Begins what the object has to offer.</summary>
public class CharacterInteractionAction : CharacterAction
{
    public override bool CanTriggerAction(Character character, WorldObject worldObject) => false;

    public override void TriggerAction(Character character)
    {
    }
}
