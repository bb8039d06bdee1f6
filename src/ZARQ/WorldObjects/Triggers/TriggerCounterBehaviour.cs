using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Triggers another behaviour when it was triggered often enough itself.</summary>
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

    /// <summary>Each time that isn't enough yet.</summary>
    [Authored]
    protected WorldObjectBehavior _triggerOnCounterFail;

    protected int m_CurrentNoOfTriggers;
}
