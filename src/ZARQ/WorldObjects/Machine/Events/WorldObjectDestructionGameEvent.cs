using ZARQ.WorldObjects;

namespace ZARQ.Utilities;

/// <summary>A thing of the town goes away.</summary>
public sealed class WorldObjectDestructionGameEvent : BaseGameEvent
{
    private WorldObjectDestructionGameEvent()
    {
    }

    public WorldObject WorldObject { get; private init; }

    public static void SendEvent(WorldObject worldObject)
        => GameEventDispatcher.DispatchEvent(new WorldObjectDestructionGameEvent { WorldObject = worldObject });
}
