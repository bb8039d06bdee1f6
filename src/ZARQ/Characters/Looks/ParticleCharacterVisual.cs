/*
 * Starts or stops particle emitters when the character plays certain animation events. It
 * registers its own events beside those of the base class, and both arrive at the same
 * OnAnimationEvent override.
 */
using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Characters.Animation;

namespace ZARQ.Characters;

/// <summary>A part that lets particles fly on the pup's animation events.</summary>
public sealed class ParticleCharacterVisual : DynamicCharacterVisual
{
    [Authored]
    private List<AnimationEventToParticle> m_AnimationEventToParticles = [];

    public override void Initialize(CharacterAnimationController characterAnimationController)
    {
        base.Initialize(characterAnimationController);
        m_AnimationEventToParticles.ForEach(known => Listen(known.m_AnimationEvent));
    }

    public override void Dispose()
    {
        // Must come before the base call, which clears the controller that is needed to
        // unregister.
        m_AnimationEventToParticles.ForEach(known => StopListening(known.m_AnimationEvent));
        base.Dispose();
    }

    protected override void OnAnimationEvent(eAnimationEvent animationEvent, Action onStateEnded, Action[] progressionCallbacks)
    {
        // The base runs first, so one event can move the part's animators and switch particles
        // too.
        base.OnAnimationEvent(animationEvent, onStateEnded, progressionCallbacks);
        // Only the first entry for an event counts, so an event can either play or stop emitters
        // here, not both.
        if (m_AnimationEventToParticles.Find(known => known.m_AnimationEvent == animationEvent.Value) is { } particles)
        {
            particles.m_Particles.ForEach(particles.m_StopParticle ? static emitter => emitter.Stop() : static emitter => emitter.Play());
        }
    }

    [Serializable]
    public sealed class AnimationEventToParticle
    {
        public string m_AnimationEvent;
        public List<ParticleEmitter> m_Particles = [];
        public bool m_StopParticle;
    }
}
