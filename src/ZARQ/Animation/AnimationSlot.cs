using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Animation;

/// <summary>A part of an animation that belongs to one animator. The number distinguishes several animators of an object.</summary>
public abstract class AnimationSlot
{
    public Animator m_Animator;
    public int m_AnimatorId;

    /// <summary>Content has set the values of the slot.</summary>
    protected abstract bool IsConfigured { get; }

    /// <param name="getAnimator">Finds the animator of a number.</param>
    /// <param name="forceSet">Also where there is one.</param>
    public void SetAnimator(Func<int, Animator> getAnimator, bool forceSet = false)
    {
        if (getAnimator is not null && IsConfigured && (forceSet || !Alive(m_Animator)))
        {
            m_Animator = getAnimator(m_AnimatorId);
        }
    }

    private protected void Weigh(List<AnimationLayerWeightData> layers)
    {
        foreach (var layer in layers ?? [])
        {
            m_Animator.SetLayerWeight(layer.Index, layer.Weight);
        }
    }

    /// <summary>The animator's first state of that id that fits, or null.</summary>
    [AliveOrNull]
    private protected AnimationStateBehaviour FindState(string stateID, Predicate<AnimationStateBehaviour> fits)
        => m_Animator.GetBehaviours<AnimationStateBehaviour>().Find(state => state.StateID == stateID && fits(state));
}
