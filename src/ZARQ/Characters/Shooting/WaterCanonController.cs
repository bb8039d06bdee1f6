using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters.Animation;
using ZARQ.Utilities;

namespace ZARQ.Characters;

/// <summary>Shoots one gush of water.</summary>
public sealed class WaterCanonController : CharacterShootingController
{
    /// <summary>Seconds, for water that nobody can see.</summary>
    private const float DEFAULT_TRAVEL_TIME = 1;

    /// <summary>The jet; it flies at its particles' own speed.</summary>
    [Authored]
    private List<ParticleEmitter> m_ProjectileParticles = [];

    /// <summary>The splashes at the muzzle.</summary>
    [Authored]
    private List<ParticleEmitter> m_StartParticles = [];

    [Authored, Needed]
    private Transform m_ParticleAnchorLookingAtTarget;

    private readonly ManualUpdateTimer m_WaterTravelTimer = new(0) { IsHandlingPauseManager = true };

    public WaterCanonController() => Run(m_WaterTravelTimer, OnWaterArrived);

    protected override void OnShootDelayTimerDone()
    {
        m_ParticleAnchorLookingAtTarget.LookAt(TargetPosition);
        m_WaterTravelTimer.Start(LaunchWater());
        foreach (var particles in m_StartParticles)
        {
            if (!m_ProjectileParticles.Contains(particles))
            {
                particles.Play(withChildren: false);
            }
        }
        AnimationController?.TriggerAnimationEvent(eAnimationEvent.SHOOTING_RECOIL);
        SFX.Play("ZARQ_Spec_WaterCanonBurst");
        base.OnShootDelayTimerDone();
    }

    // Each drop lives just as long as it takes to the target.
    private float LaunchWater()
    {
        var travelTime = DEFAULT_TRAVEL_TIME;
        foreach (var particles in m_ProjectileParticles)
        {
            travelTime = WaterJet.Aim(particles, TargetPosition) is > 0 and var time ? time : travelTime;
            particles.Play(withChildren: false);
        }
        return travelTime;
    }

    private void OnWaterArrived()
    {
        SFX.Play("ZARQ_Spec_WaterCanonBurstHit");
        OnArrived(LastShootableBehaviour);
    }
}
