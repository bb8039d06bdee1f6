using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Lets go of what the pup carries.</summary>
public class CharacterDropItemAction : CharacterAction
{
    public override bool CanTriggerAction(Character character, WorldObject worldObject) => false;

    public override void TriggerAction(Character character)
    {
    }
}
