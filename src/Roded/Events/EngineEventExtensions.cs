using System;
using Engine;
using Engine.Objects;

namespace Roded.Events;

/// <summary>When a response that is kept in content is heard.</summary>
public enum EventCallState
{
    Off = 0,
    EditorAndRuntime = 1,
    RuntimeOnly = 2,
}

public static class EngineEventExtensions
{
    /// <summary>Writes a response into what a handler keeps, for tools that make content; while the game runs, listen to the event instead.</summary>
    /// <param name="action">A method of a component.</param>
    public static void AddPersistentListener<T>(this ScriptableEventHandler<T> self, Action<T> action, EventCallState callState)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(action);
        if (App.IsRunning)
        {
            throw new InvalidOperationException("Persistent listeners cannot be added at runtime.");
        }
        if (action.Target is SceneComponent listener)
        {
            self.Responses.Add(new EventResponse { Target = listener.SceneObject, Method = action.Method.Name, CallState = callState });
        }
    }
}
