namespace ZARQ.Utilities;

/// <summary>The hints of the things near by are switched on or off.</summary>
public sealed class SandboxHintGameEvent : BaseGameEvent
{
    private SandboxHintGameEvent()
    {
    }

    public bool IsHintEnabled { get; private init; }

    public static void SendEvent(bool isHintEnabled)
        => GameEventDispatcher.DispatchEvent(new SandboxHintGameEvent { IsHintEnabled = isHintEnabled });
}
