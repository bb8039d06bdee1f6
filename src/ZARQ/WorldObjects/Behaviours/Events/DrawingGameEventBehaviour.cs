using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Sends an event about drawing on a canvas, or waits for one from the same canvas.</summary>
public class DrawingGameEventBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected bool _triggerIfPickedUpByCurrentCharacter;

    [Authored]
    protected bool _attachListenerToEvent;

    [Authored]
    protected DrawingGameEvent.eEventType _eventType;

    [Authored]
    protected WorldObjectBehavior _triggerOnEvent;

    public override void ActivateBehavior()
    {
        if (_attachListenerToEvent)
        {
            Hear<DrawingGameEvent>(OnDrawingEvent);
        }
        base.ActivateBehavior();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        DrawingGameEvent.SendEvent(_eventType, CurrentWorldObject);
    }

    private void OnDrawingEvent(DrawingGameEvent drawing)
    {
        if (drawing.EventType == _eventType && drawing.Concerns(CurrentWorldObject) && (!_triggerIfPickedUpByCurrentCharacter || IsPickedUp()))
        {
            IfAlive(_triggerOnEvent)?.TriggerBehavior();
        }
    }

    private bool IsPickedUp()
        => CurrentWorldObject is { } worldObject
            && ReferenceEquals(Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<BasePickupController>()?.PickupTarget, worldObject);
}
