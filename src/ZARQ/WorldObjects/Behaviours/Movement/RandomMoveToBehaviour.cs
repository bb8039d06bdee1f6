using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Moves to one of several places.</summary>
public class RandomMoveToBehaviour : MoveToBehaviour
{
    [Authored]
    private List<Transform> _randomMoveToAnchor = [];

    public override void TriggerBehavior()
    {
        m_MoveToTransform = _randomMoveToAnchor.GetRandomValue(null);
        base.TriggerBehavior();
    }
}
