using ZARQ.Characters;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A zone in which pups drop whatever they carry.</summary>
public sealed class DropObjectsZoneBehavior : WorldObjectBehavior
{
    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        Pup?.GetCharacterController<BasePickupController>()?.DropFor(CurrentWorldObject);
    }
}
