using System;

namespace Engine.Objects;

/// <summary>For events whose listeners are called once, however often they were added.</summary>
public static class Handlers
{
    /// <summary>One that is there already moves to the end.</summary>
    public static void AddOnce<T>(ref T? handlers, T? handler) where T : Delegate
        => handlers = (T?)Delegate.Combine(Delegate.Remove(handlers, handler), handler);

    /// <summary>Tells everybody and forgets them; who listens anew meanwhile waits for the next time.</summary>
    public static void RaiseAndForget(ref Action? handlers)
    {
        var told = handlers;
        handlers = null;
        Guard.Raise(told);
    }
}
