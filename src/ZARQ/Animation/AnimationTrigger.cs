using System.Collections.Generic;
using Engine.Motion;

namespace ZARQ.Animation;

public sealed class AnimationLayerWeightData
{
    public int m_LayerIndex;
    public float m_LayerWeight;

    public int Index => m_LayerIndex;

    public float Weight => m_LayerWeight;
}

/// <summary>Starts an animation.</summary>
public sealed class AnimationTrigger : AnimationSlot
{
    public string m_TriggerName = "";

    /// <summary>The weights of the layers afterwards.</summary>
    public List<AnimationLayerWeightData> m_LayerWeights = [];

    public string TriggerName => m_TriggerName;

    public Animator Animator => m_Animator;

    protected override bool IsConfigured => !string.IsNullOrEmpty(m_TriggerName);

    public void Trigger()
    {
        if (!Alive(m_Animator))
        {
            return;
        }
        Weigh(m_LayerWeights);
        if (IsConfigured)
        {
            m_Animator.SetTrigger(m_TriggerName);
        }
    }

    public void ResetTrigger()
    {
        if (Alive(m_Animator) && IsConfigured)
        {
            m_Animator.ResetTrigger(m_TriggerName);
        }
    }
}
