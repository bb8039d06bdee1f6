using System.Collections.Generic;
using ZARQ.WorldObjects;

namespace ZARQ.Utilities;

/// <summary>A pup does something with a thing of the town: walks to it, begins, carries, repairs it.</summary>
public sealed class WorldObjectInteractionGameEvent : BaseGameEvent
{
    public enum eEventType
    {
        NONE = 0,
        MOVE_TO = 1,
        BEGIN = 2,
        END = 3,
        START_PICKING_UP = 4,
        PICKED_UP = 5,
        DROP = 6,
        COMPLETE_PICKUP = 7,
        REPAIRED = 8,
        ENTER_ZONE = 9,
        COLLECTED = 10,
        GATE_USED = 11,
        BILLBOARD_USED = 12,
        HOLOGRAM_USED = 13,
    }

    private WorldObjectInteractionGameEvent()
    {
    }

    public WorldObjectBehavior WorldObjectBehaviour { get; private init; }

    public WorldObject WorldObject { get; private init; }

    public eEventType EventType { get; private init; }

    public Dictionary<string, object> OptionalParameters { get; private init; }

    public static void SendEvent(WorldObjectBehavior behaviour, WorldObject worldObject, eEventType eventType, params KeyValuePair<string, object>[] optionalParameters)
        => GameEventDispatcher.DispatchEvent(new WorldObjectInteractionGameEvent
        {
            WorldObjectBehaviour = behaviour,
            WorldObject = worldObject,
            EventType = eventType,
            OptionalParameters = new Dictionary<string, object>(optionalParameters),
        });
}
