using System.Linq;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A tap does one thing when the pup stands in the zone, and another when it doesn't.</summary>
public class TouchableWithinZoneBehaviour : WorldObjectTouchableBehavior
{
    [Authored]
    protected WorldObjectZoneDetectionReceiver m_ZoneDetector;

    [Authored]
    protected WorldObjectBehavior m_BehaviourOnTapWithinZone;

    [Authored]
    protected WorldObjectBehavior m_BehaviourOnTapOutsideZone;

    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        var isWithin = Alive(m_ZoneDetector)
            && Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<ZoneDetectionCasterController>() is { } caster
            && caster.CurrentDetectedZones.Contains(m_ZoneDetector);
        IfAlive(isWithin ? m_BehaviourOnTapWithinZone : m_BehaviourOnTapOutsideZone)?.TriggerBehavior();
    }
}
