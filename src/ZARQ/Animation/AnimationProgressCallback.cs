using System;
using Engine.Motion;

namespace ZARQ.Animation;

/// <summary>Tells once that a state has come to a point.</summary>
public sealed class AnimationProgressCallback : IDisposable
{
    public string m_CallbackID = "";
    public Animator m_Animator;
    public int m_AnimatorId;
    public string m_StateID = "";

    /// <returns>Whether it is the one that the callback's method is called like.</returns>
    public bool SetCallback(Action callback) => false;

    public void ClearCallback()
    {
    }

    public void Dispose() => ClearCallback();

    public void SetAnimator(Func<int, Animator> getAnimator, bool forceSet = false)
    {
    }
}
