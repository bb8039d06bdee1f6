/*
 * Checks, whenever it is triggered, whether the listed world objects are all in the states paired
 * with them, and only then triggers the listed behaviours.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Triggers other behaviours when other world objects are all in certain states.</summary>
public class TriggerCompareStatesBehaviour : SelfTriggeringBehavior
{
    [Serializable]
    public class WOStateComparation
    {
        public WorldObject m_WorldObject;
        public WorldObjectState m_WorldObjectState;
    }

    [Authored]
    protected List<WOStateComparation> m_WOStateComparation = [];

    [Authored]
    protected List<WorldObjectBehavior> m_BehavioursToTrigger = [];

    public TriggerCompareStatesBehaviour() => m_TriggerOnActivate = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        // An empty list passes, as TrueForAll is true without entries. An entry fails when its
        // object is gone or has no current state. States are matched by reference, so an equal
        // copy doesn't count.
        if (m_WOStateComparation.TrueForAll(static entry => IfAlive(entry.m_WorldObject)?.Context is { CurrentWorldObjectState: { } state } && ReferenceEquals(state, entry.m_WorldObjectState)))
        {
            TriggerAll(m_BehavioursToTrigger);
        }
    }
}
