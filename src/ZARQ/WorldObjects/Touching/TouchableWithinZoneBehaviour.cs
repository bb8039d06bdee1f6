using Engine.Objects;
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
}
