using System;

namespace Engine.Objects;

/// <summary>For events whose listeners are called once, however often they were added.</summary>
public static class Handlers
{
    /// <summary>Adds a handler at the end. One that is there already is moved.</summary>
    public static void AddOnce<T>(ref T? handlers, T? handler) where T : Delegate
        => handlers = (T?)Delegate.Combine(Delegate.Remove(handlers, handler), handler);

    /// <summary>Calls all handlers and removes them. Handlers that are added meanwhile wait for the next time.</summary>
    public static void RaiseAndForget(ref Action? handlers)
    {
        var told = handlers;
        handlers = null;
        Guard.Raise(told);
    }
}
