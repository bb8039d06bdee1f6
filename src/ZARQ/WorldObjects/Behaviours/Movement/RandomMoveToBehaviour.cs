using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Moves to one of several places, but not to the one nearest to the pup, which may stand there.</summary>
public class RandomMoveToBehaviour : MoveToBehaviour
{
    [Authored]
    private List<Transform> _randomMoveToAnchor = [];

    public override void TriggerBehavior()
    {
        var taken = Pup is { } pup ? _randomMoveToAnchor.MinBy(place => Vector3.Distance(place.Position, pup.Transform.Position)) : null;
        m_MoveToTransform = _randomMoveToAnchor.FindAll(place => place != taken).GetRandomValue(taken);
        base.TriggerBehavior();
    }
}
