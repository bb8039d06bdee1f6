using ZARQ.WorldObjects;
using ZARQ.Zones;

namespace ZARQ.Minigames.DUVK;

/// <summary>A log or a ramp in the river. The boat reacts to it as soon as it appears.</summary>
public sealed class RiverThing : WorldObjectBehavior
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_IsBehaviourActive = true;
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_IsBehaviourActive = false;
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        if (caster.CanTrigger && CurrentWorldObject is { } thing)
        {
            caster.Character?.CharacterBehaviourHandler?.ProcessBehaviours(thing);
        }
    }
}
