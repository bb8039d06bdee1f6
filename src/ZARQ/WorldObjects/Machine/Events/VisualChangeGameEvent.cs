using ZARQ.WorldObjects;

namespace ZARQ.Utilities;

/// <summary>A thing that can be played with again and again shows its next looks.</summary>
public sealed class VisualChangeGameEvent : BaseGameEvent
{
    private VisualChangeGameEvent()
    {
    }

    public RepeatableActivityVisualChangeController.eVisualType ActiveVisualType { get; private init; }

    public WorldObjectData WorldObjectData { get; private init; }

    public static void SendEvent(RepeatableActivityVisualChangeController.eVisualType activeVisualType, WorldObjectData worldObjectData)
        => GameEventDispatcher.DispatchEvent(new VisualChangeGameEvent { ActiveVisualType = activeVisualType, WorldObjectData = worldObjectData });
}
