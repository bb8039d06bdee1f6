using System;
using Engine.Objects;
using Roded.Timing;

namespace Roded.Analytics.Events;

/// <summary>An event that is put together bit by bit, and logged when it is complete.</summary>
public interface IEvent
{
    event Action DelayComplete;

    TelemetryEvent TelemetryEvent { get; }

    string EventName { get; }

    void Create();

    void Build();

    void DelayBy(float duration);
}

/// <summary>A derived class names the event and may fill its last parameters in <see cref="Build"/>.</summary>
public abstract class Event : IEvent, IDisposable
{
    private AutoTimer _timer;

    public event Action DelayComplete;

    public TelemetryEvent TelemetryEvent { get; private set; }

    public abstract string EventName { get; }

    public void Create()
    {
        if (string.IsNullOrEmpty(EventName))
        {
            throw new InvalidOperationException("EventName cannot be null or empty");
        }
        TelemetryEvent ??= new TelemetryEvent(EventName);
    }

    public void AddProperty(string key, string value) => TelemetryEvent?.AddParameter(key, value);

    public virtual void Build()
    {
    }

    /// <summary>Seconds of game time.</summary>
    public void DelayBy(float duration)
    {
        _timer?.Dispose();
        _timer = new AutoTimer(duration);
        _timer.Completed += OnTimerCompleted;
        _timer.Start();
    }

    public void Dispose()
    {
        _timer?.Dispose();
        _timer = null;
        DelayComplete = null;
        GC.SuppressFinalize(this);
    }

    private void OnTimerCompleted(ITimer timer) => Guard.Raise(DelayComplete);
}
