using System.Collections.Generic;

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

    private static readonly List<SandboxModeGameEvent> s_gameEvents = [];

    private SandboxMode _newSandboxMode;

    public SandboxMode NewSandboxMode => _newSandboxMode;

    private bool IsCleanedUp => _newSandboxMode == SandboxMode.None;

    public static void SendEvent(SandboxMode newSandboxMode)
    {
        var sent = GetAvailableGameEvent();
        sent._newSandboxMode = newSandboxMode;
        GameEventDispatcher.DispatchEvent(sent);
    }

    public override void Dispose()
    {
        base.Dispose();
        _newSandboxMode = SandboxMode.None;
    }

    private static SandboxModeGameEvent GetAvailableGameEvent()
    {
        if (s_gameEvents.Find(static known => known.IsCleanedUp) is { } free)
        {
            return free;
        }
        var added = new SandboxModeGameEvent();
        s_gameEvents.Add(added);
        return added;
    }
}
