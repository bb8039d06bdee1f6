using ZARQ.Characters;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Nobody carries anything in here.</summary>
public sealed class DropObjectsZoneBehavior : WorldObjectBehavior
{
    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        Pup?.GetCharacterController<BasePickupController>()?.DropFor(CurrentWorldObject);
    }
}
