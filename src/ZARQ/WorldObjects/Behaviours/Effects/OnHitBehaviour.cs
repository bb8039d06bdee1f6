/*
 * Answers a hit with a flash, a camera shake, a push, particles and a further behaviour, each of
 * them optional. OnWithinZone works out the push from where the caster stands and, if
 * m_TriggerOnZoneEnter is set, calls TriggerBehavior, which does all the rest. TriggerBehavior can
 * also be called directly; it then uses the push direction of the last zone contact.
 */
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Shows that the thing was hit, or that a pup has run into it: it flashes, moves back, and lets particles fly.</summary>
public class OnHitBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool m_TriggerOnZoneEnter = true;

    /// <summary>Seconds.</summary>
    [Authored]
    private float m_FlashDuration = 0.58f;

    [Authored]
    private float m_FlashMaxALpha = 1;

    [Authored]
    private List<Renderer> m_FlashHintRenderers = [];

    /// <summary>Moves away from the pup that has come.</summary>
    [Authored]
    private bool m_UseRecoil;

    /// <summary>In metres.</summary>
    [Authored]
    private float m_RecoilForce = 1;

    /// <summary>Everybody's particles, for a thing that has none of its own.</summary>
    [Authored]
    private VFXService.eParticleType m_VFXParticleType;

    [Authored]
    private List<ParticleEmitter> m_VFXOnHit = [];

    /// <summary>The object's own particles also appear at the place of the hit.</summary>
    [Authored]
    private bool m_OverrideVFXPlayLocation;

    /// <summary>
    /// Also needed for the shared effect, whether or not m_OverrideVFXPlayLocation is set.
    /// </summary>
    [Authored]
    private Transform m_VFXPlayLocation;

    [Authored]
    private bool m_UseCameraShake;

    [Authored]
    private WorldObjectBehavior m_CameraShake;

    [Authored]
    private WorldObjectBehavior m_BehaviourToTriggerOnHit;

    /// <summary>
    /// Holds direction and length together. It is zero until a caster has come with m_UseRecoil
    /// set, so a trigger before that moves nothing.
    /// </summary>
    private Vector3 m_RecoilDirection;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        if (m_UseRecoil)
        {
            var way = Transform.Position - caster.Transform.Position;
            // Height is left out, so the push stays level, and its length is m_RecoilForce however
            // near the caster is. With a way of (3, 1, 4) and a force of 0.5 the push is (0.3, 0,
            // 0.4).
            m_RecoilDirection = new Vector3(way.X, 0, way.Z).Normalized * m_RecoilForce;
        }
        if (m_TriggerOnZoneEnter)
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_FlashHintRenderers.Count > 0)
        {
            Locator.Get<HintService>()?.ShowWhiteFlashHint(m_FlashHintRenderers, true, m_FlashDuration, m_FlashMaxALpha);
        }
        if (m_UseCameraShake)
        {
            IfAlive(m_CameraShake)?.TriggerBehavior();
        }
        if (m_UseRecoil && CurrentWorldObject is { } worldObject)
        {
            // Moves the whole object at once and adds up: each trigger pushes it further from
            // where it is now.
            worldObject.Transform.Position += m_RecoilDirection;
        }
        PlayParticles();
        IfAlive(m_BehaviourToTriggerOnHit)?.TriggerBehavior();
    }

    private void PlayParticles()
    {
        // The shared effect is used only if the object has no particles of its own, and it needs a
        // living location to play at.
        if (m_VFXOnHit.Count == 0)
        {
            if (m_VFXParticleType != VFXService.eParticleType.NONE && Alive(m_VFXPlayLocation))
            {
                Locator.Get<VFXService>()?.PlayParticles(m_VFXParticleType, m_VFXPlayLocation.Position);
            }
            return;
        }
        foreach (var particles in m_VFXOnHit)
        {
            if (m_OverrideVFXPlayLocation && Alive(m_VFXPlayLocation))
            {
                // Moves the emitter itself, which stays there after playing.
                particles.Transform.Position = m_VFXPlayLocation.Position;
            }
            particles.Play();
        }
    }
}
