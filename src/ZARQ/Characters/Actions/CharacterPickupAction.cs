using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Takes the object along, for what the pup carries if it may be put down.</summary>
public class CharacterPickupAction : CharacterAction
{
    [Authored]
    protected CharacterDropItemAction m_DropItemAction;

    public override bool CanTriggerAction(Character character, WorldObject worldObject) => false;

    public override void TriggerAction(Character character)
    {
    }
}
