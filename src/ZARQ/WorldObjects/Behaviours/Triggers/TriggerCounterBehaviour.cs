/*
 * Counts its own triggers and passes them on to m_BehaviourToTrigger once m_NoOfTriggers is
 * reached; those before go to _triggerOnCounterFail.
 */
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Triggers another behaviour when it has been triggered a number of times.</summary>
public class TriggerCounterBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_RestartCounter;

    [Authored]
    protected bool _resetOnActivate = true;

    [Authored]
    protected int m_NoOfTriggers = 1;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTrigger;

    /// <summary>Triggered each time the counter hasn't reached its goal yet.</summary>
    [Authored]
    protected WorldObjectBehavior _triggerOnCounterFail;

    protected int m_CurrentNoOfTriggers;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (_resetOnActivate)
        {
            m_CurrentNoOfTriggers = 0;
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        m_CurrentNoOfTriggers++;
        // With a goal of 3, triggers 1 and 2 fail and the third passes. Without m_RestartCounter
        // the count stays at the goal or above, so the fourth passes too.
        if (m_CurrentNoOfTriggers < m_NoOfTriggers)
        {
            IfAlive(_triggerOnCounterFail)?.TriggerBehavior();
            return;
        }
        if (m_RestartCounter)
        {
            // Comes before the goal is triggered, so that a goal which triggers this counter again
            // counts on from 0.
            m_CurrentNoOfTriggers = 0;
        }
        IfAlive(m_BehaviourToTrigger)?.TriggerBehavior();
    }
}
