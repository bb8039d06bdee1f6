using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Zones;

/// <summary>The zone of a thing of the town.</summary>
public class WorldObjectZoneDetectionReceiver : ZoneDetectionReceiver
{
    protected WorldObjectContext m_Context;

    [AliveOrNull]
    public WorldObject WorldObject => Alive(m_Context) ? m_Context.WorldObject : null;

    public virtual void Initialize(WorldObjectContext context) => m_Context = context;
}
