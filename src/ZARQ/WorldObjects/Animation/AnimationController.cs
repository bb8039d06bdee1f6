using System;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Animation;

namespace ZARQ.WorldObjects;

/// <summary>The one way in which game code moves an animator and hears of what it does.</summary>
public class AnimationController : WorldObjectBaseController
{
    [Authored]
    protected Animator m_Animator;

    [Authored]
    protected bool _useRunAnimUpdater;

    [Authored]
    protected RunningAnimationUpdater _runningAnimationUpdater;

    /// <summary>Whose speed is measured; the world object's when there is none.</summary>
    [Authored]
    protected Transform _customTransformForRunAnim;

    /// <summary>Told the id of the state.</summary>
    public event Action<string> OnAnimationEntered
    {
        add { }
        remove { }
    }

    public event Action<string> OnAnimationExited
    {
        add { }
        remove { }
    }

    /// <summary>Told the id of the state, the name of the point and how far through the clip it is.</summary>
    public event Action<string, string, float> OnAnimationProgressionReached
    {
        add { }
        remove { }
    }

    /// <summary>After replacing it, call <see cref="ResetCallbacks"/>.</summary>
    public Animator Animator
    {
        get => m_Animator;
        set => m_Animator = value;
    }

    public bool KeepAnimatorControllerStateOnDisable { get; set; }

    /// <summary>Takes back the trigger set before, should it still wait.</summary>
    public void SetTrigger(string triggerName)
    {
    }

    public void SetTrigger(string triggerName, bool resetPrevious)
    {
    }

    /// <summary>Jumps to a state and takes back all triggers.</summary>
    public void PlayState(string stateName)
    {
    }

    public void SetBool(string id, bool value)
    {
    }

    public void SetFloat(string id, float value)
    {
    }

    public void SetInt(string id, int value)
    {
    }

    public void SetLayerWeight(int layerIndex, float weight)
    {
    }

    public void SetAnimatorEnabled(bool enabled)
    {
    }

    public void ResetCallbacks()
    {
    }

    public void ToggleRunAnimUpdater(bool enable)
    {
    }
}
