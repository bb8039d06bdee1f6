using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Throws a net over the object.</summary>
public class NetCharacterAction : CharacterAction
{
    public override bool CanTriggerAction(Character character, WorldObject worldObject) => false;

    public override void TriggerAction(Character character)
    {
    }
}
