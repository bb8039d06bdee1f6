using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Shoots at the object.</summary>
public class ShootCharacterAction : CharacterAction
{
    public override bool CanTriggerAction(Character character, WorldObject worldObject) => false;

    public override void TriggerAction(Character character)
    {
    }
}
