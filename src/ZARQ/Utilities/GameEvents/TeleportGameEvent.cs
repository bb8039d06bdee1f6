namespace ZARQ.Utilities;

/// <summary>The pups have arrived in another place.</summary>
public sealed class TeleportGameEvent : BaseGameEvent
{
    private TeleportGameEvent()
    {
    }

    public static void SendEvent() => GameEventDispatcher.DispatchEvent(new TeleportGameEvent());
}
