using System;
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
public sealed class AnimationTrigger
{
    public string m_TriggerName = "";
    public Animator m_Animator;

    /// <summary>Which animator it is for whoever owns several.</summary>
    public int m_AnimatorId;

    public List<AnimationLayerWeightData> m_LayerWeights = [];

    public string TriggerName => m_TriggerName;

    public Animator Animator => m_Animator;

    public void Trigger()
    {
    }

    public void ResetTrigger()
    {
    }

    public void SetAnimator(Func<int, Animator> getAnimator, bool forceSet = false)
    {
    }
}
