/*
 * Starts a timer of random length when triggered. When it runs out, OnTimerDone triggers the
 * listed behaviours and, with m_Repeat, begins the next wait.
 */
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Triggers other behaviours after a random time.</summary>
public class TriggerRandomTimeBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected List<WorldObjectBehavior> m_BehavioursToTrigger = [];

    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_MinTime;

    [Authored]
    protected float m_MaxTime;

    [Authored]
    protected bool m_Repeat = true;

    private readonly ManualUpdateTimer m_Timer = new(0) { IsHandlingPauseManager = true };

    public TriggerRandomTimeBehaviour()
    {
        m_TriggerOnActivate = true;
        // Ties the callback to the timer once; TriggerBehavior then only has to start the timer.
        Run(m_Timer, OnTimerDone);
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        m_Timer.Start(SharedRandom.Range(m_MinTime, m_MaxTime));
    }

    private void OnTimerDone()
    {
        TriggerAll(m_BehavioursToTrigger);
        // One of the behaviours that were triggered may have ended the state.
        if (m_Repeat && IsOnSameState)
        {
            // Going through TriggerBehavior draws a new time, so one wait doesn't fix the length
            // of the next.
            TriggerBehavior();
        }
    }
}
