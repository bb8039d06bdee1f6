using System;
using System.Collections.Generic;
using Engine;
using Roded.Saving;
using Roded.Saving.Analytics;

namespace Roded.Analytics.Services;

/// <summary>
/// The way to one analytics server. Until its configuration has come it keeps the first events; after that each event is
/// logged or dropped at once.
/// </summary>
public abstract class TelemetryService
{
    private const int QueueLimit = 21;

    protected bool Enabled = true;
    protected bool IsInitialized;

    // Null once the events that waited have gone.
    protected Queue<SQueuedEvent> QueuedEvents = new();

    protected readonly record struct SQueuedEvent(string EventName, Dictionary<string, string> Parameters);

    public bool IsEnabled { get => Enabled; set => SetEnabled(value); }

    public abstract string Name { get; }

    /// <summary>The beginning of the keys under which this service saves its values.</summary>
    protected string SaveManagerKey { get; private set; }

    public virtual void Initialize(string saveManagerKey)
    {
        SetUserProperty("PLATFORM", "Google");
        SetUserProperty("APP_VERSION", App.Options.Version);
        if (!IsInitialized)
        {
            SaveManagerKey = saveManagerKey + Name;
            IsInitialized = true;
        }
        SetEnabled(Enabled);
        if (SaveManager.Existing is { IsFirstLaunch: true } saves)
        {
            // Everybody who asks in this run still hears yes; from the next start on, no.
            saves.Save("FirstLaunch", !saves.ContainsKey("FirstLaunch"));
        }
    }

    /// <summary>Keeps the oldest: what comes when the queue is full or gone is lost.</summary>
    public virtual void QueueEvent(string eventName, Dictionary<string, string> parameters)
    {
        if (QueuedEvents is { Count: < QueueLimit })
        {
            // The sender may fill the same map again.
            QueuedEvents.Enqueue(new SQueuedEvent(eventName, parameters is null ? null : new Dictionary<string, string>(parameters)));
        }
    }

    /// <summary>Called when the configuration has been read: logs events that have waited for it, and problems with the saves.</summary>
    public virtual void LogInitEvents()
    {
        SaveManagerTelemetry.EventQueued -= OnSaveManagerEventQueued;
        SaveManagerTelemetry.EventQueued += OnSaveManagerEventQueued;
        LogPendingEventAndFlush();
        Flush(SaveManagerTelemetry.QueuedEvents);
    }

    public abstract bool CanQueueEvents();

    public abstract void EndTimedEvent(string eventName, Dictionary<string, string> parameters);

    public abstract void RemoveUserProperty(string key);

    public abstract void SetUserProperty(string key, string value);

    public abstract void AddUserProperty(string key, Dictionary<string, string> parameters);

    public abstract void AppendUserProperty(string key, Dictionary<string, string> parameters);

    public abstract void StartTimedEvent(string eventName, Dictionary<string, string> parameters);

    /// <summary>Passes on the properties as they are now.</summary>
    public abstract void UpdateUserProperties();

    public abstract bool CanLogEvent(string eventName);

    public abstract void LogEvent(string eventName, Dictionary<string, string> parameters);

    public virtual void SetEnabled(bool isEnabled) => Enabled = isEnabled;

    /// <summary>An empty list holds nothing.</summary>
    protected static bool IsEventListed(string eventName, List<string> eventList) => eventList?.Contains(eventName) == true;

    protected void LogPendingEventAndFlush()
    {
        while (QueuedEvents?.TryDequeue(out var queued) == true)
        {
            if (Enabled && CanLogEvent(queued.EventName))
            {
                LogEvent(queued.EventName, queued.Parameters);
            }
        }
        QueuedEvents = null;
    }

    protected static void Flush(Queue<Saving.Analytics.TelemetryEvent> events)
    {
        ArgumentNullException.ThrowIfNull(events);
        while (events.TryDequeue(out var queued))
        {
            if (queued is not null)
            {
                RodedTelemetry.LogEvent(queued.Name, queued.Parameters, queued.IsWhitelistIgnored);
            }
        }
    }

    private static void OnSaveManagerEventQueued() => Flush(SaveManagerTelemetry.QueuedEvents);
}
