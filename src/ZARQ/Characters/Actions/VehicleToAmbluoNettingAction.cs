using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Drives up to the object, then throws the net.</summary>
public class VehicleToAmbluoNettingAction : CharacterAction
{
    public override bool CanTriggerAction(Character character, WorldObject worldObject) => false;

    public override void TriggerAction(Character character)
    {
    }
}
