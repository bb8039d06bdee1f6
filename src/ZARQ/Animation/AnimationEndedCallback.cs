using System;
using System.Collections.Generic;
using Engine.Motion;

namespace ZARQ.Animation;

/// <summary>Tells once that a state has ended.</summary>
public sealed class AnimationEndedCallback : IDisposable
{
    public string m_CallbackStateID = "";
    public Animator m_Animator;
    public int m_AnimatorId;

    /// <summary>What the layers weigh from then on.</summary>
    public List<AnimationLayerWeightData> m_LayerWeights = [];

    /// <summary>One waits at a time; the first counts.</summary>
    public void SetCallback(Action callback)
    {
    }

    public void ClearCallback()
    {
    }

    public void Dispose() => ClearCallback();

    public void SetAnimator(Func<int, Animator> getAnimator, bool forceSet = false)
    {
    }
}
