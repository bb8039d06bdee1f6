using ZARQ.WorldObjects;

namespace ZARQ.Utilities;

/// <summary>A pup ran into something that counts such meetings.</summary>
public sealed class SandboxCollisionTelemetryGameEvent : BaseGameEvent
{
    private SandboxCollisionTelemetryGameEvent()
    {
    }

    public WorldObjectData WorldObjectData { get; private init; }

    public static void SendEvent(WorldObjectData worldObjectData)
        => GameEventDispatcher.DispatchEvent(new SandboxCollisionTelemetryGameEvent { WorldObjectData = worldObjectData });
}
