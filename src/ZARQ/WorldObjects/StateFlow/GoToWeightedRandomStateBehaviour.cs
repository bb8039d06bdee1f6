using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Ends the state and goes on with one of several, some more often than others.</summary>
public class GoToWeightedRandomStateBehaviour : WorldObjectBehavior
{
    [Serializable]
    public class WeightedRandomStates
    {
        public int Weight;
        public WorldObjectState State;
    }

    [Authored]
    protected bool _triggerOnActivate = true;

    [Authored]
    protected List<WeightedRandomStates> _weightedRandomStates = [];
}
