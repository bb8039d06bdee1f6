using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Triggers other behaviours when other world objects are all in the states named.</summary>
public class TriggerCompareStatesBehaviour : WorldObjectBehavior
{
    [Serializable]
    public class WOStateComparation
    {
        public WorldObject m_WorldObject;
        public WorldObjectState m_WorldObjectState;
    }

    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected List<WOStateComparation> m_WOStateComparation = [];

    [Authored]
    protected List<WorldObjectBehavior> m_BehavioursToTrigger = [];
}
