using ZARQ.WorldObjects;

namespace ZARQ.Utilities;

/// <summary>The player draws on a thing of the town.</summary>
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

    private WorldObject Sender { get; init; }

    public static void SendEvent(eEventType eventType, WorldObject sender) => GameEventDispatcher.DispatchEvent(new DrawingGameEvent { EventType = eventType, Sender = sender });

    /// <summary>Whether the drawing is on this thing, on one of its parts or on its parent.</summary>
    public bool Concerns(WorldObject thing) => Alive(Sender) && Alive(thing) && Sender.Transform.IsOneWith(thing.Transform);
}
