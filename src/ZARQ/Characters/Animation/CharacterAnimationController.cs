using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Animation;
using ZARQ.Characters.Animation;

namespace ZARQ.Characters;

/// <summary>What the animators of a form do for one <see cref="eAnimationEvent"/>.</summary>
[Serializable]
public sealed class CharacterAnimationData : AnimationEventData
{
    [Authored]
    private string m_AnimationEvent = "";

    public string AnimationEvent => m_AnimationEvent;
}

/// <summary>The one way to let a pup act something out: by the name of an event, whatever its form makes of it.</summary>
public class CharacterAnimationController : BaseCharacterController
{
    [Authored]
    protected Animator[] m_Animators = [];

    [Authored]
    protected CharacterAnimationUpdater[] m_AnimationUpdaters = [];

    [Authored]
    protected CharacterAnimationData[] m_AnimationEvents = [];

    [Authored]
    protected List<CharacterAnimationData> m_AdditionalAnimationEvents = [];

    [Authored]
    protected bool m_UpdateAnimationRunners = true;

    /// <summary>Off, nothing tells the animators any more how the pup moves.</summary>
    public bool UpdateAnimationRunners
    {
        get => m_UpdateAnimationRunners;
        set => m_UpdateAnimationRunners = value;
    }

    /// <param name="onStateEnded">Called once, when the event's state is over; never for an event that the form doesn't know.</param>
    /// <param name="progressionCallbacks">Each is called at the moment that bears its method's name.</param>
    public void TriggerAnimationEvent(string animationEvent, Action onStateEnded = null, params Action[] progressionCallbacks)
    {
    }

    public void RegisterAnimationEventListener(eAnimationEvent animationEvent, Action<eAnimationEvent, Action, Action[]> listener)
    {
    }

    public void UnregisterAnimationEventListener(eAnimationEvent animationEvent, Action<eAnimationEvent, Action, Action[]> listener)
    {
    }

    /// <summary>Nobody is told any more how this event ends.</summary>
    public void ClearAnimationEventCallbacks(string animationEvent)
    {
    }

    public void ResetAnimationEvent(string animationEvent)
    {
    }

    public void ResetAllTriggers()
    {
    }

    /// <summary>At once, in this frame.</summary>
    public void ForceIdle()
    {
    }

    public void Pause()
    {
    }

    public void Resume()
    {
    }

    public void SetAnimatorFloat(string parameterName, float value)
    {
    }

    public void SetAnimatorInt(string parameterName, int value)
    {
    }

    public void ReplaceAnimator(Animator animator, int index)
    {
    }

    /// <summary>Switches the sounds of one state.</summary>
    public void EnableAnimationPlaySfx(bool enable, string stateID, int animatorIndex)
    {
    }
}
