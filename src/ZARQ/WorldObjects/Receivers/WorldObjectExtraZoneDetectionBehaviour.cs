using Engine.Objects;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A second zone that notices pups only while its state lasts.</summary>
public class WorldObjectExtraZoneDetectionBehaviour : WorldObjectBehavior
{
    [Authored]
    protected WorldObjectZoneDetectionReceiver m_ExtraZoneDetectionReceiver;
}
