using System;
using System.Collections.Generic;
using System.Linq;
using ZARQ.Utilities;

namespace ZARQ.Services.Core;

/// <summary>Countdowns by name, for everybody in the scene.</summary>
public class TimerService : IService
{
    private readonly Dictionary<string, ManualUpdateTimer> m_Timers = [];
    private readonly Dictionary<string, ManualUpdateTimer> m_NewTimers = [];

    public eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Timer;

    public void StartTimer(string timerId, float duration, Action callback, bool keepPreviousCallbacks)
    {
        var timer = GetTimer(timerId);
        if (!keepPreviousCallbacks)
        {
            timer.OnDone = null;
        }
        timer.OnDone -= callback;
        timer.OnDone += callback;
        timer.Start(duration);
    }

    public static void TryStartTimer(string timerId, float duration, Action callback, bool keepPreviousCallbacks)
        => Locator.Get<TimerService>()?.StartTimer(timerId, duration, callback, keepPreviousCallbacks);

    public void CleanUpTimer(string timerId)
    {
        if (m_Timers.TryGetValue(timerId, out var timer) || m_NewTimers.TryGetValue(timerId, out timer))
        {
            DropCallbacks(timer);
            timer.Stop();
        }
    }

    public static void TryCleanUpTimer(string timerId) => Locator.Get<TimerService>()?.CleanUpTimer(timerId);

    /// <summary>Made when there is none.</summary>
    public ManualUpdateTimer GetTimer(string timerId)
    {
        if (!m_Timers.TryGetValue(timerId, out var timer) && !m_NewTimers.TryGetValue(timerId, out timer))
        {
            m_NewTimers[timerId] = timer = new ManualUpdateTimer(0);
        }
        return timer;
    }

    public void UpdateService(float deltaTime)
    {
        TakeOverNewTimers();
        foreach (var timer in m_Timers.Values)
        {
            timer.UpdateTimer(deltaTime);
        }
    }

    public void Dispose()
    {
        // A timer that ends its scene is still being moved on: nothing may join the others now.
        foreach (var timer in m_Timers.Values.Concat(m_NewTimers.Values))
        {
            DropCallbacks(timer);
        }
        m_Timers.Clear();
        m_NewTimers.Clear();
    }

    private void TakeOverNewTimers()
    {
        foreach (var (id, timer) in m_NewTimers)
        {
            m_Timers[id] = timer;
        }
        m_NewTimers.Clear();
    }

    private static void DropCallbacks(ManualUpdateTimer timer) => (timer.OnDone, timer.OnTimerDone, timer.OnUpdate) = (null, null, null);
}
