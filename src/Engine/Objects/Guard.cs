using System;

namespace Engine.Objects;

/// <summary>Keeps one broken piece of the game from stopping the others: its exception goes to the log.</summary>
public static class Guard
{
    public static void Run(Action action, object? context = null)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, context ?? action.Target);
        }
    }

    public static void Run<T>(T on, Action<T> action) where T : class
    {
        try
        {
            action(on);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, on);
        }
    }

    public static void Run<T, TWith>(T on, TWith with, Action<T, TWith> action) where T : class
    {
        try
        {
            action(on, with);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, on);
        }
    }

    /// <summary>Calls all handlers of an event, even if some of them fail.</summary>
    public static void Raise(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            Run(listener);
        }
    }

    /// <summary>The same for events with a type of their own.</summary>
    public static void Raise<T>(T? listeners, Action<T> tell) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                tell(listener);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, listener.Target);
            }
        }
    }

    /// <inheritdoc cref="Raise(Action?)"/>
    public static void Raise<T>(Action<T>? listeners, T value)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(value);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, listener.Target);
            }
        }
    }

    /// <inheritdoc cref="Raise(Action?)"/>
    public static void Raise<T1, T2>(Action<T1, T2>? listeners, T1 first, T2 second)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(first, second);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, listener.Target);
            }
        }
    }
}
