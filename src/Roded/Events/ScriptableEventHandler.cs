using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Events;

/// <summary>Hands what an event says on to the responses that content lists.</summary>
public abstract class ScriptableEventHandler<T> : SceneComponent
{
    [Authored]
    private ScriptableEvent<T> _event;

    [Authored]
    private List<EventResponse> _response = [];

    /// <summary>An event that is set listens at once, also while the handler is off; enabling it then counts once more.</summary>
    public ScriptableEvent<T> Event
    {
        get => _event;
        set => SetEvent(value);
    }

    internal List<EventResponse> Responses => _response;

    protected override void OnEnabled() => Listen();

    protected override void OnDisabled() => StopListening();

    private void SetEvent(ScriptableEvent<T> value)
    {
        StopListening();
        _event = value;
        Listen();
    }

    private void Listen()
    {
        if (Alive(_event))
        {
            _event.Invoked += OnEventInvoked;
        }
    }

    private void StopListening()
    {
        if (Alive(_event))
        {
            _event.Invoked -= OnEventInvoked;
        }
    }

    private void OnEventInvoked(T value)
    {
        foreach (var response in _response ?? [])
        {
            response.Invoke(value);
        }
    }
}
