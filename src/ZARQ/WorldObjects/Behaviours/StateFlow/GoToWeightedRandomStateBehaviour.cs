using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.WorldObjects;

/// <summary>Ends the state and goes on with one of several, some more often than others.</summary>
public class GoToWeightedRandomStateBehaviour : SelfTriggeringBehavior
{
    [Serializable]
    public class WeightedRandomStates
    {
        public int Weight;
        public WorldObjectState State;
    }

    [Authored]
    protected List<WeightedRandomStates> _weightedRandomStates = [];

    public GoToWeightedRandomStateBehaviour() => m_TriggerOnActivate = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (IfAlive(m_Context)?.CurrentWorldObjectState is { } current && DrawState() is { } drawn)
        {
            current.OverrideNextState(drawn);
            CurrentWorldObject?.ForceEndCurrentState();
        }
        else
        {
            Devorni.LogError("Null state selected", this);
        }
    }

    [AliveOrNull]
    private WorldObjectState DrawState()
    {
        var drawn = SharedRandom.Range(0, _weightedRandomStates.Sum(static entry => entry.Weight));
        return _weightedRandomStates.Find(entry => (drawn -= entry.Weight) < 0)?.State;
    }
}
