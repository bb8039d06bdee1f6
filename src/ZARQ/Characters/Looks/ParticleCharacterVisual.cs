using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>A part that lets particles fly on the pup's animation events.</summary>
public class ParticleCharacterVisual : DynamicCharacterVisual
{
    [Authored]
    protected List<AnimationEventToParticle> m_AnimationEventToParticles = [];

    [Serializable]
    public sealed class AnimationEventToParticle
    {
        public string m_AnimationEvent;
        public List<ParticleEmitter> m_Particles = [];
        public bool m_StopParticle;
    }
}
