using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Animation;

namespace ZARQ.Characters;

/// <summary>Splashes under a pup's paws, and its fall on a slippery puddle.</summary>
public class CharacterOnFootVFXController : BaseCharacterController
{
    [Authored]
    protected List<ParticleEmitter> m_WaterFootStepWalkParticles = [];

    [Authored]
    protected List<ParticleEmitter> m_WaterFootStepRunParticles = [];

    [Authored]
    protected List<ParticleEmitter> m_DizzyParticles = [];

    [Authored]
    protected List<ParticleEmitter> m_FruitPuddleParticles = [];

    [Authored]
    protected RunningAnimationUpdater m_RunningAnimationUpdater;

    public void EnableWaterParticleSystem(bool enable)
    {
    }

    public void PlaySlipOnFruitPuddleSequence(Color juiceColour)
    {
    }
}
