using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters.Animation;

/// <summary>Ends a state that goes round and round after a few rounds.</summary>
public class TriggerAnimationAfterLoopCount : LoopableStateBehaviour
{
    /// <summary>Both ends included.</summary>
    [Authored]
    protected Vector2Int m_LoopCountRange = new(1, 2);

    [Authored]
    protected List<string> m_RandomPossibleTriggers = [];
}
