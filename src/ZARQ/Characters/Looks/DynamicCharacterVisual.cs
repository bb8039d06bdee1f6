/*
 * Ties an extra part of a character to that character's animations. Initialize hangs the part on
 * its bone and registers OnAnimationEvent for each authored event; when the character plays one,
 * the matching entry runs on the part's own animators. TriggerAnimationEvent takes the same path
 * without the character. Initialize must come before the events can be heard, and Dispose undoes
 * the registrations.
 */
using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.Animation;
using ZARQ.Characters.Animation;

namespace ZARQ.Characters;

/// <summary>A part that a pup has only now and then; it moves along with the pup's animations.</summary>
public class DynamicCharacterVisual : SceneComponent, IDisposable
{
    [Authored]
    private List<Animator> m_Animators = [];

    [Authored]
    private List<DynamicVisualAnimationData> m_AnimationEvents = [];

    /// <summary>The bone of the pup that carries it. Null where it stays in its place.</summary>
    [Authored]
    private Transform m_Bone;

    private CharacterAnimationController m_CharacterAnimationController;

    [AliveOrNull]
    protected CharacterAnimationController CharacterAnimationController => m_CharacterAnimationController;

    public virtual void Initialize(CharacterAnimationController characterAnimationController)
    {
        m_CharacterAnimationController = characterAnimationController;
        if (Alive(m_Bone))
        {
            // Parented first and then reset, so the part sits exactly on the bone, whatever its
            // place was before.
            Transform.SetParent(m_Bone);
            Transform.SetIdentity();
        }
        foreach (var known in m_AnimationEvents)
        {
            // Each entry gets the lookup itself and finds its animators by id through GetAnimator.
            known.SetAnimators(GetAnimator);
            Listen(known.AnimationEvent);
        }
    }

    public virtual void Dispose()
    {
        foreach (var known in m_AnimationEvents)
        {
            StopListening(known.AnimationEvent);
            known.Dispose();
        }
        // Cleared last, because StopListening needs the controller to unregister; without it the
        // call does nothing.
        m_CharacterAnimationController = null;
    }

    public void SetAnimatorFloat(string parameterName, float value) => m_Animators.ForEach(animator => animator.SetFloat(parameterName, value));

    public void SetAnimatorInt(string parameterName, int value) => m_Animators.ForEach(animator => animator.SetInt(parameterName, value));

    public void SetAnimatorBool(string parameterName, bool value) => m_Animators.ForEach(animator => animator.SetBool(parameterName, value));

    public void TriggerAnimationEvent(eAnimationEvent animationEvent, Action onStateEnded = null, params Action[] progressionCallbacks)
        => OnAnimationEvent(animationEvent, onStateEnded, progressionCallbacks);

    /// <summary>
    /// Only the first entry for the event is triggered, and an event without an entry is ignored.
    /// Missing callbacks become an empty array, so TriggerEvent doesn't get null for them.
    /// Subclasses override this to add their own reaction.
    /// </summary>
    protected virtual void OnAnimationEvent(eAnimationEvent animationEvent, Action onStateEnded, Action[] progressionCallbacks)
        => m_AnimationEvents.Find(known => known.AnimationEvent == animationEvent)?.TriggerEvent(onStateEnded, progressionCallbacks ?? []);

    /// <summary>Hears of the event when the pup plays it, once however often it is asked for.</summary>
    protected void Listen(eAnimationEvent animationEvent) => IfAlive(m_CharacterAnimationController)?.RegisterAnimationEventListener(animationEvent, OnAnimationEvent);

    protected void StopListening(eAnimationEvent animationEvent) => IfAlive(m_CharacterAnimationController)?.UnregisterAnimationEventListener(animationEvent, OnAnimationEvent);

    /// <summary>
    /// Ids outside the list are pulled to its nearest end: with two animators, id 5 gives the
    /// second and id -1 the first. Null only when the list is empty.
    /// </summary>
    [AliveOrNull]
    private Animator GetAnimator(int id) => m_Animators.Count > 0 ? m_Animators[Math.Clamp(id, 0, m_Animators.Count - 1)] : null;

    /// <summary>The animation of the part for one of the pup's animation events.</summary>
    [Serializable]
    public sealed class DynamicVisualAnimationData : AnimationEventData
    {
        [Authored]
        private string m_AnimationEvent;

        public eAnimationEvent AnimationEvent => m_AnimationEvent;
    }
}
