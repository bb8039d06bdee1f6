using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Ends the state and goes on with one of several.</summary>
public class GoToRandomStateBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected List<WorldObjectState> m_RandomStates = [];
}
