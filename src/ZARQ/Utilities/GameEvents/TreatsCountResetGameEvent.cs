namespace ZARQ.Utilities;

/// <summary>The treats are counted from the start again.</summary>
public sealed class TreatsCountResetGameEvent : BaseGameEvent
{
    private TreatsCountResetGameEvent()
    {
    }

    public static void SendEvent() => GameEventDispatcher.DispatchEvent(new TreatsCountResetGameEvent());
}
