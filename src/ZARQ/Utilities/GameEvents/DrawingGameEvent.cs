/*
 * Reports several moments of drawing through one class of event, so a handler hears of each kind
 * and must pick its own by EventType.
 */
namespace ZARQ.Utilities;

/// <summary>Somebody draws on the town.</summary>
public sealed class DrawingGameEvent : BaseGameEvent
{
    public enum eEventType
    {
        None = 0,
        ZoneEnter = 1,
        ClearCanvas = 2,
        Payoff = 3,
        OutsideZone = 4,
        PayoffEnd = 5,
    }

    private DrawingGameEvent()
    {
    }

    public eEventType EventType { get; private init; }

    public static void SendEvent(eEventType eventType) => GameEventDispatcher.DispatchEvent(new DrawingGameEvent { EventType = eventType });
}
