using System;

namespace Roded.Timing;

/// <summary>A countdown that tells of everything that happens to it.</summary>
public interface ITimer
{
    event Action<ITimer> Completed;
    event Action<ITimer> Paused;
    event Action<ITimer> Resumed;
    event Action<ITimer> Started;
    event Action<ITimer> Stopped;
    event Action<ITimer> Updated;

    /// <summary>How much of the time has passed, 0 to 1.</summary>
    float CompletionRatio { get; }

    /// <summary>In seconds. A new one counts from the next start.</summary>
    float Duration { get; set; }

    bool IsCompleted { get; }

    bool IsPaused { get; }

    bool IsStarted { get; }

    float TimeElapsed { get; }

    float TimeRemaining { get; }

    void Pause();

    void Reset();

    /// <summary>Also starts a timer that was not running.</summary>
    void Resume();

    void Start();

    void Stop();
}
