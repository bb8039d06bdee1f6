using System.Collections.Generic;
using System.Reflection;
using Engine;
using Roded.Types;

namespace Roded.Patterns.GameEvents;

public delegate void OnEvent(object sender, object[] args);

/// <summary>
/// An older table of events: a handler is any object with a method that is named like the event and takes the sender
/// and the arguments. The track camera tells of its zoom here.
/// </summary>
public static class GameEvents
{
    private static readonly Dictionary<GameEvent, OnEvent> s_handlersByGameEvent = [];

    public static void Register(GameEvent gameEvent, object handler)
    {
        if (handler is not null)
        {
            s_handlersByGameEvent.TryAdd(gameEvent, null);
            s_handlersByGameEvent[gameEvent] += Bind(gameEvent, handler);
        }
    }

    public static void Unregister(GameEvent gameEvent, object handler)
    {
        if (handler is not null && s_handlersByGameEvent.ContainsKey(gameEvent))
        {
            s_handlersByGameEvent[gameEvent] -= Bind(gameEvent, handler);
        }
    }

    public static void Fire(GameEvent gameEvent, object sender, params object[] args)
        => s_handlersByGameEvent.GetValueOrDefault(gameEvent)?.Invoke(sender, args);

    private static OnEvent Bind(GameEvent gameEvent, object handler)
    {
        var method = handler.GetType().GetMethod(gameEvent.Value, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [typeof(object), typeof(object[])]);
        if (method is null)
        {
            EngineLog.Warning($"Object {handler} doesn't handle the game event {gameEvent}");
            return null;
        }
        return method.CreateDelegate<OnEvent>(handler);
    }

    /// <summary>The events that the table knows by name.</summary>
    public class GameEvent : TypeSafeEnum
    {
        public static readonly GameEvent OnGameEventExample1 = new();

        public static implicit operator GameEvent(string value) => CastedImplicitOperator<GameEvent>(value);
    }
}
