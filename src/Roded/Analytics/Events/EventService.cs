using System;
using System.Collections.Generic;
using Engine.Frame;

namespace Roded.Analytics.Events;

/// <summary>Holds the events that are being put together, one of each class.</summary>
public interface IEventService
{
    T Create<T>() where T : Event, new();

    T Get<T>() where T : Event, new();

    void LogEvent<T>() where T : Event, new();

    void LogEventWithDelay<T>(float duration) where T : Event, new();
}

/// <inheritdoc/>
public sealed class EventService : IEventService
{
    private static readonly Dictionary<Type, Event> _events = [];

    /// <summary>The one that waits already, or a new one.</summary>
    public T Create<T>() where T : Event, new()
    {
        if (GetEvent<T>() is { } pending)
        {
            return pending;
        }
        var created = new T();
        created.Create();
        _events[typeof(T)] = created;
        return created;
    }

    public T Get<T>() where T : Event, new() => Create<T>();

    /// <summary>Null when none waits.</summary>
    public T GetEvent<T>() where T : Event => _events.GetValueOrDefault(typeof(T)) as T;

    public void LogEvent<T>() where T : Event, new()
    {
        if (GetEvent<T>() is not { } pending)
        {
            return;
        }
        // First, so that nobody gets an event that has gone.
        _events.Remove(typeof(T));
        pending.Build();
        RodedTelemetry.LogEvent(pending.TelemetryEvent, ignoreWhitelist: false);
        pending.Dispose();
    }

    public void LogEventWithDelay<T>(float duration) where T : Event, new()
    {
        if (GetEvent<T>() is { } pending)
        {
            pending.DelayComplete += LogEvent<T>;
            pending.DelayBy(duration);
        }
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Reset() => _events.Clear();
}
