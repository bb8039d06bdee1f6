using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Ends the state and goes on with one of several.</summary>
public class GoToRandomStateBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected List<WorldObjectState> m_RandomStates = [];

    public GoToRandomStateBehaviour() => m_TriggerOnActivate = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_RandomStates.Count > 0 && IfAlive(m_Context)?.CurrentWorldObjectState is { } state)
        {
            state.OverrideNextState(m_RandomStates.GetRandomValue(null));
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
