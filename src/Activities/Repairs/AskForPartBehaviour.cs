using ZARQ.Characters;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Says what a broken thing lacks to a pup that comes near, unless it brings just that.</summary>
public sealed class AskForPartBehaviour : ZonePlayVOBehavior
{
    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        var brought = IfAlive(caster.Character)?.GetCharacterController<BasePickupController>()?.PickupTarget?.GetController<RepairPartController>();
        if (!Alive(brought) || CurrentWorldObject?.GetController<RepairController>()?.Fits(brought) != true)
        {
            base.OnWithinZone(caster);
        }
    }
}
