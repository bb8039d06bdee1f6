using System;
using Engine.Motion;

namespace ZARQ.Animation;

/// <summary>One action of an animated object: the triggers that start it, and the states that mark its progress and its end.</summary>
public class AnimationEventData : IDisposable
{
    /// <summary>Only editor tools use this.</summary>
    public string m_Name = "";

    public AnimationTrigger[] m_AnimationTriggers = [];
    public AnimationEndedCallback m_AnimationEndedCallback = new();
    public AnimationProgressCallback[] m_ProgressionCallbacks = [];

    /// <summary>Starts it. Each callback comes once.</summary>
    /// <param name="progressionCallbacks">Each waits for the point that is called like its method.</param>
    public void TriggerEvent(Action stateEndedCallback = null, params Action[] progressionCallbacks)
    {
        m_AnimationEndedCallback.SetCallback(stateEndedCallback);
        foreach (var callback in progressionCallbacks ?? [])
        {
            _ = Array.Exists(m_ProgressionCallbacks ?? [], slot => slot.SetCallback(callback));
        }
        foreach (var trigger in m_AnimationTriggers)
        {
            trigger.Trigger();
        }
    }

    public void ClearCallbacks()
    {
        m_AnimationEndedCallback.ClearCallback();
        foreach (var slot in m_ProgressionCallbacks ?? [])
        {
            slot.ClearCallback();
        }
    }

    public void ClearAllCallbacks() => ClearCallbacks();

    public void ResetTrigger()
    {
        foreach (var trigger in m_AnimationTriggers)
        {
            trigger.ResetTrigger();
        }
    }

    /// <inheritdoc cref="AnimationSlot.SetAnimator"/>
    public void SetAnimators(Func<int, Animator> getAnimator, bool forceSet = false)
    {
        foreach (var slot in (AnimationSlot[])[.. m_AnimationTriggers, m_AnimationEndedCallback, .. m_ProgressionCallbacks ?? []])
        {
            slot.SetAnimator(getAnimator, forceSet);
        }
    }

    public virtual void Dispose() => ClearCallbacks();

    /// <summary>Only editor tools use this.</summary>
    public virtual void ProcessOnValidate() => m_Name = m_AnimationTriggers.Length > 0 ? m_AnimationTriggers[0].TriggerName : m_Name;
}
