using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Characters.Animation;

/// <summary>Ends a state that goes round and round after a few rounds.</summary>
public class TriggerAnimationAfterLoopCount : LoopableStateBehaviour
{
    /// <summary>Both ends can be chosen.</summary>
    [Authored]
    private Vector2Int m_LoopCountRange = new(1, 2);

    [Authored]
    private List<string> m_RandomPossibleTriggers = [];

    private int m_NumLoopsForTrigger;

    protected override void Enter(Animator animator, AnimatorStateInfo state)
    {
        base.Enter(animator, state);
        m_NumLoopsForTrigger = SharedRandom.Range(m_LoopCountRange.X, m_LoopCountRange.Y + 1);
    }

    protected override void OnLoopReached(Animator animator)
    {
        if (m_LoopCount >= m_NumLoopsForTrigger && m_RandomPossibleTriggers.GetRandomValue("") is { Length: > 0 } trigger)
        {
            animator.SetTrigger(trigger);
        }
    }
}
