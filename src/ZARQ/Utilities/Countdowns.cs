using System;
using System.Collections.Generic;

namespace ZARQ.Utilities;

/// <summary>The countdowns of one owner, which go on and stop together.</summary>
public sealed class Countdowns
{
    private readonly List<ManualUpdateTimer> m_Timers = [];

    /// <param name="done">Called whenever the countdown is over.</param>
    public void Add(ManualUpdateTimer timer, Action done)
    {
        timer.OnDone = done;
        m_Timers.Add(timer);
    }

    public void Update(float deltaTime)
    {
        foreach (var timer in m_Timers)
        {
            timer.UpdateTimer(deltaTime);
        }
    }

    public void Stop() => m_Timers.ForEach(static timer => timer.Stop());
}
