using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Moves objects on their paths back to the start.</summary>
public class ResetBezierBehaviour : WorldObjectBehavior
{
    [Authored]
    protected List<WorldObjectBezierBehaviour> m_BezierBehavioursToReset = [];

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        m_BezierBehavioursToReset.ForEach(static one => IfAlive(one)?.ResetRatio());
    }
}
