using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Animation;
using ZARQ.Characters.Animation;

namespace ZARQ.Characters;

/// <summary>A part that a pup has only now and then; it moves along with the pup's animations.</summary>
public class DynamicCharacterVisual : SceneComponent, IDisposable
{
    [Authored]
    protected List<Animator> m_Animators = [];

    [Authored]
    protected List<DynamicVisualAnimationData> m_AnimationEvents = [];

    public virtual void Initialize(CharacterAnimationController characterAnimationController)
    {
    }

    public virtual void Dispose()
    {
    }

    public void SetAnimatorFloat(string parameterName, float value)
    {
    }

    public void SetAnimatorInt(string parameterName, int value)
    {
    }

    public void SetAnimatorBool(string parameterName, bool value)
    {
    }

    public void TriggerAnimationEvent(eAnimationEvent animationEvent, Action onStateEnded, params Action[] progressionCallbacks)
    {
    }

    protected virtual void OnAnimationEvent(eAnimationEvent animationEvent, Action onStateEnded, Action[] progressionCallbacks)
    {
    }

    /// <summary>What the part does on one of the pup's animation events.</summary>
    [Serializable]
    public class DynamicVisualAnimationData : AnimationEventData
    {
        [Authored]
        protected string m_AnimationEvent;

        public eAnimationEvent AnimationEvent => m_AnimationEvent;
    }
}
