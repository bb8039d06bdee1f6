using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Events;

namespace Roded.Touches;

/// <summary>Turns the fingers on an object into events.</summary>
public class TouchHandlerBehaviour : SceneComponent, ITouchHandler
{
    public event Action<TouchHandlerBehaviour, TouchEvent> TouchCancelled;
    public event Action<TouchHandlerBehaviour, TouchEvent> TouchEnded;
    public event Action<TouchHandlerBehaviour, TouchEvent> TouchMoved;
    public event Action<TouchHandlerBehaviour, TouchEvent> TouchStarted;

    [Authored]
    private TouchHandler _handler = new();

    [Authored]
    private List<EventResponse> _touchCancelled = [];

    [Authored]
    private List<EventResponse> _touchEnded = [];

    [Authored]
    private List<EventResponse> _touchMoved = [];

    [Authored]
    private List<EventResponse> _touchStarted = [];

    /// <summary>Decides which fingers it takes. The others are offered to the handlers behind it.</summary>
    [NotAuthored]
    public Predicate<TouchEvent> Filter;

    public TouchHandler Handler => _handler;

    public virtual SceneObject Owner => Alive(this) ? SceneObject : null;

    public virtual bool FingerBegin(TouchEvent touch)
    {
        if (Filter is { } filter && !filter(touch))
        {
            return false;
        }
        Tell(_touchStarted, TouchStarted, touch);
        return true;
    }

    public virtual void FingerCancel(TouchEvent touch) => Tell(_touchCancelled, TouchCancelled, touch);

    public virtual void FingerEnd(TouchEvent touch) => Tell(_touchEnded, TouchEnded, touch);

    public virtual void FingerMove(TouchEvent touch) => Tell(_touchMoved, TouchMoved, touch);

    protected override void OnCreated() => _handler.Delegate = this;

    protected override void OnEnabled()
    {
        _handler.Delegate = this;
        TouchManager.Instance?.AddTouchHandler(_handler);
    }

    protected override void OnDisabled() => TouchManager.Existing?.RemoveTouchHandler(_handler);

    private void Tell(List<EventResponse> responses, Action<TouchHandlerBehaviour, TouchEvent> listeners, TouchEvent touch)
    {
        foreach (var response in responses)
        {
            response.Invoke(this);
        }
        listeners?.Invoke(this, touch);
    }
}
