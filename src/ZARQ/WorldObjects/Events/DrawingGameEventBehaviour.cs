using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Tells of a step of drawing in the town, or waits for one.</summary>
public class DrawingGameEventBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool _triggerIfPickedUpByCurrentCharacter;

    [Authored]
    protected bool _triggerOnActivate;

    [Authored]
    protected bool _attachListenerToEvent;

    [Authored]
    protected DrawingGameEvent.eEventType _eventType;

    [Authored]
    protected WorldObjectBehavior _triggerOnEvent;
}
