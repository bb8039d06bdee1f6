using System;
using System.Collections.Generic;
using Roded.Patterns;

namespace ZARQ.Utilities;

/// <summary>
/// The game's bus: parts of the game hear of each other here without knowing each other. Events are sent with the
/// static <c>SendEvent</c> of their class.
/// </summary>
public static class GameEventDispatcher
{
    private static readonly Dictionary<Type, GameEventListener> m_EventListeners = [];

    /// <summary>For each class of events that anybody has heard of.</summary>
    public static IEnumerable<GameEventListener> Listeners => m_EventListeners.Values;

    /// <summary>A handler that is there already moves to the end; it is never called twice.</summary>
    public static void AddEventHandler<T>(Action<T> handler) where T : BaseGameEvent
    {
        if (handler is not null)
        {
            GetOrAddEventListener<T>().EventTriggered += handler;
        }
    }

    /// <inheritdoc cref="AddEventHandler{T}(Action{T})"/>
    /// <param name="until">When these end, it hears nothing more.</param>
    public static void AddEventHandler<T>(Action<T> handler, Loans until) where T : BaseGameEvent
    {
        AddEventHandler(handler);
        until.AtEnd(() => RemoveEventHandler(handler));
    }

    public static void RemoveEventHandler<T>(Action<T> handler) where T : BaseGameEvent
    {
        if (handler is not null)
        {
            GetOrAddEventListener<T>().EventTriggered -= handler;
        }
    }

    /// <summary>Calls the handlers there are now. One that breaks keeps it from nobody else.</summary>
    public static void DispatchEvent<T>(T gameEvent) where T : BaseGameEvent => GetOrAddEventListener<T>().TriggerEvent(gameEvent);

    private static GameEventListener<T> GetOrAddEventListener<T>() where T : BaseGameEvent
    {
        if (m_EventListeners.TryGetValue(typeof(T), out var known))
        {
            return (GameEventListener<T>)known;
        }
        var listener = new GameEventListener<T>();
        m_EventListeners[typeof(T)] = listener;
        return listener;
    }
}
