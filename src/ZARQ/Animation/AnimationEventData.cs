using System;
using Engine.Motion;

namespace ZARQ.Animation;

/// <summary>
/// Something that a thing can act out: the triggers that start it, and which states tell that it has come to a point or to
/// its end.
/// </summary>
public class AnimationEventData : IDisposable
{
    /// <summary>For editors.</summary>
    public string m_Name = "";

    public AnimationTrigger[] m_AnimationTriggers = [];
    public AnimationEndedCallback m_AnimationEndedCallback = new();
    public AnimationProgressCallback[] m_ProgressionCallbacks = [];

    /// <summary>Starts it. Each callback comes once.</summary>
    /// <param name="progressionCallbacks">Each waits for the point that is called like its method.</param>
    public void TriggerEvent(Action stateEndedCallback = null, params Action[] progressionCallbacks)
    {
    }

    public void ClearCallbacks()
    {
    }

    public void ClearAllCallbacks() => ClearCallbacks();

    public void ResetTrigger()
    {
    }

    /// <param name="getAnimator">Finds the animator of a number.</param>
    /// <param name="forceSet">Also where there is one.</param>
    public void SetAnimators(Func<int, Animator> getAnimator, bool forceSet = false)
    {
    }

    public virtual void Dispose() => ClearCallbacks();

    /// <summary>For editors.</summary>
    public virtual void ProcessOnValidate()
    {
    }
}
