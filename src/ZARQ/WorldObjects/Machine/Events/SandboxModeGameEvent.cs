using ZARQ.WorldObjects;

namespace ZARQ.Utilities;

/// <summary>The town turns into a race track, or back.</summary>
public sealed class SandboxModeGameEvent : BaseGameEvent
{
    public enum SandboxMode
    {
        None = 0,
        Sandbox = 1,
        Racing = 2,
        RailShooter = 3,
        SandboxActivity = 4,
    }

    private SandboxModeGameEvent()
    {
    }

    public SandboxMode NewSandboxMode { get; private init; }

    public WorldObject TriggeringWO { get; private init; }

    public static void SendEvent(SandboxMode newSandboxMode, WorldObject triggeringWO)
        => GameEventDispatcher.DispatchEvent(new SandboxModeGameEvent { NewSandboxMode = newSandboxMode, TriggeringWO = triggeringWO });
}
