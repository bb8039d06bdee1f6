using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Triggers other behaviours after a while, never quite the same.</summary>
public class TriggerRandomTimeBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected List<WorldObjectBehavior> m_BehavioursToTrigger = [];

    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_MinTime;

    [Authored]
    protected float m_MaxTime;

    [Authored]
    protected bool m_Repeat = true;
}
