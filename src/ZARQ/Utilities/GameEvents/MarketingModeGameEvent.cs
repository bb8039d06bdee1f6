namespace ZARQ.Utilities;

/// <summary>Pictures are being taken: the interface hides, or comes back.</summary>
public sealed class MarketingModeGameEvent : BaseGameEvent
{
    private MarketingModeGameEvent()
    {
    }

    public static void SendEvent() => GameEventDispatcher.DispatchEvent(new MarketingModeGameEvent());
}
