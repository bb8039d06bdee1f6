using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Animation;
using ZARQ.Characters.Animation;

namespace ZARQ.Characters;

/// <summary>Splashes under a pup's paws, and its fall on a slippery puddle.</summary>
public sealed class CharacterOnFootVFXController : BaseCharacterController
{
    /// <summary>The share of the top speed from which the pup counts as running.</summary>
    private const float RUNNING_SPEED_RATIO = 0.7f;

    [Authored]
    private List<ParticleEmitter> m_WaterFootStepWalkParticles = [];

    [Authored]
    private List<ParticleEmitter> m_WaterFootStepRunParticles = [];

    [Authored]
    private List<ParticleEmitter> m_DizzyParticles = [];

    [Authored]
    private List<ParticleEmitter> m_FruitPuddleParticles = [];

    [Authored]
    private RunningAnimationUpdater m_RunningAnimationUpdater;

    public void EnableWaterParticleSystem(bool enable)
    {
        var isWalking = Alive(m_RunningAnimationUpdater) && m_RunningAnimationUpdater.SpeedRatio is > 0 and < RUNNING_SPEED_RATIO;
        Switch(m_WaterFootStepWalkParticles, enable && isWalking);
        Switch(m_WaterFootStepRunParticles, enable && !isWalking);
    }

    public void PlaySlipOnFruitPuddleSequence(Color juiceColour)
    {
        m_Character.GetCharacterController<CharacterSpeedController>()?.TriggerSlowdown();
        foreach (var particles in m_FruitPuddleParticles)
        {
            particles.StartColor = juiceColour;
        }
        Switch(m_FruitPuddleParticles, true);
        m_Character.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.SLIP_ON_FRUIT_PUDDLE, null, OnDizzyStarted);
    }

    // The animation tells by this name when the pup sits there and sees stars.
    private void OnDizzyStarted()
    {
        Switch(m_FruitPuddleParticles, false);
        Switch(m_DizzyParticles, true);
    }

    private static void Switch(List<ParticleEmitter> set, bool isOn)
    {
        foreach (var particles in set)
        {
            if (!isOn)
            {
                particles.Stop();
            }
            else if (particles.IsEmitting)
            {
                // The set plays already.
                return;
            }
            else
            {
                particles.Play();
            }
        }
    }
}
