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
}
