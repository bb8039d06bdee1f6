using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Animation;
using ZARQ.Characters.Animation;

namespace ZARQ.Characters;

/// <summary>An arm of a vehicle that is animated together with the pup.</summary>
public sealed class SaurinArm : SceneComponent, IDisposable
{
    [Authored]
    private List<Animator> m_Animators = [];

    [Authored]
    private List<ArmAnimationData> m_AnimationEvents = [];

    private CharacterAnimationController m_CharacterAnimationController;

    public void Initialize(CharacterAnimationController characterAnimationController)
    {
        m_CharacterAnimationController = characterAnimationController;
        foreach (var known in m_AnimationEvents)
        {
            known.SetAnimators(id => m_Animators.Count > 0 ? m_Animators[Math.Clamp(id, 0, m_Animators.Count - 1)] : null);
            characterAnimationController.RegisterAnimationEventListener(known.AnimationEvent, OnAnimationEvent);
        }
    }

    public void SetAnimatorFloat(string parameterName, float value) => m_Animators.ForEach(animator => animator.SetFloat(parameterName, value));

    public void Dispose()
    {
        foreach (var known in m_AnimationEvents)
        {
            IfAlive(m_CharacterAnimationController)?.UnregisterAnimationEventListener(known.AnimationEvent, OnAnimationEvent);
            known.Dispose();
        }
        m_CharacterAnimationController = null;
    }

    private void OnAnimationEvent(eAnimationEvent animationEvent, Action onStateEnded, Action[] progressionCallbacks)
        => m_AnimationEvents.Find(known => known.AnimationEvent == animationEvent)?.TriggerEvent(onStateEnded, progressionCallbacks ?? []);
}

/// <summary>The animation of an arm for one of the pup's animation events.</summary>
[Serializable]
public sealed class ArmAnimationData : AnimationEventData
{
    [Authored]
    private string m_AnimationEvent;

    public eAnimationEvent AnimationEvent => m_AnimationEvent;
}
