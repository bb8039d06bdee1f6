using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>After a time, ends the state or triggers other behaviours. The time left can outlast the game.</summary>
public class TimerBehaviour : WorldObjectBehavior, ISerializable
{
    /// <summary>With the name of the scene object.</summary>
    public const string SavedTimer = "SavedTimer_{0}";

    [Authored]
    protected bool _isWorldResetTimer;

    [Authored]
    protected bool m_TriggerOnActivate = true;

    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_TimerDuration = 1;

    [Authored]
    protected bool m_OverrideTimerDurationForLowEnd;

    [Authored]
    protected float m_LowEndTimerDuration = 2.5f;

    [Authored]
    protected bool m_ForceEndCurrentState = true;

    [Authored]
    protected bool _triggerIfOnSameState;

    /// <summary>Counts only when the object came from this state.</summary>
    [Authored]
    protected string _previousStateIDToTrigger = "";

    [Authored]
    protected List<WorldObjectBehavior> m_BehavioursToTriggerOnTimerDone = [];

    [Authored]
    protected bool m_RepeatTimer;

    [Authored]
    protected bool _continueTimerIfStarted;

    public event Action TimerDoneEvent
    {
        add { }
        remove { }
    }

    public virtual Hashtable Serialize() => null;

    public virtual void Deserialize(Hashtable data)
    {
    }
}
