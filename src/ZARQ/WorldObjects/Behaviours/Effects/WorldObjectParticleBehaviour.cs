/*
 * Plays or stops particles on a trigger, from a list of emitters or through the VFXService.
 * DoTrigger takes the first way that applies: the service, stopping, one emitter by chance, or the
 * whole list. Deactivation can stop them again, and OnVisible and OnHidden can start and stop the
 * service's effect without a trigger. Derived classes build on DoTrigger and on the same list.
 */
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Plays particles: the object's own, or an effect that the whole town shares.</summary>
public class WorldObjectParticleBehaviour : WorldObjectTriggerBehaviour
{
    [Authored]
    protected List<ParticleEmitter> m_ParticleSystems = [];

    /// <summary>
    /// Not looked at by DoTrigger here if m_PoolParticleFromService is set, as the service goes
    /// first.
    /// </summary>
    [Authored]
    protected bool m_StopOnTrigger;

    [Authored]
    protected bool m_PlayRandomParticle;

    [Authored]
    protected bool m_StopParticleOnDeactivate = true;

    [Authored]
    protected bool m_PoolParticleFromService;

    [Authored]
    protected VFXService.eParticleType m_ParticleType;

    [Authored]
    protected Transform m_OverrideTransformAnchor;

    [Authored]
    protected bool _usePositionOnly = true;

    /// <summary>
    /// Works only together with m_PoolParticleFromService, since without it there is no service to
    /// call.
    /// </summary>
    [Authored]
    protected bool m_ShowOnVisibleStatusChange;

    /// <summary>Not again while some of it can still be seen.</summary>
    [Authored]
    protected bool _dontPlayIfAlreadyPlaying;

    /// <summary>
    /// Stays null unless m_PoolParticleFromService is set when Initialize runs; the calls on it
    /// then do nothing.
    /// </summary>
    private VFXService m_VFXService;

    private Transform Anchor => IfAlive(m_OverrideTransformAnchor) ?? Transform;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_VFXService = m_PoolParticleFromService ? Locator.Get<VFXService>() : null;
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_StopParticleOnDeactivate)
        {
            StopAll();
        }
    }

    // Being seen or not has another meaning here than for other triggers.
    public override void OnVisible()
    {
        if (m_ShowOnVisibleStatusChange)
        {
            // Gives the position alone, even if _usePositionOnly is off.
            IfAlive(m_VFXService)?.PlayParticles(m_ParticleType, Anchor.Position);
        }
    }

    public override void OnHidden()
    {
        if (m_ShowOnVisibleStatusChange)
        {
            IfAlive(m_VFXService)?.StopParticles(m_ParticleType);
        }
    }

    public void AddParticleSystem(ParticleEmitter particleSystem)
    {
        // An emitter listed twice would be played twice by one trigger.
        if (!m_ParticleSystems.Contains(particleSystem))
        {
            m_ParticleSystems.Add(particleSystem);
        }
    }

    public void RemoveParticleSystem(ParticleEmitter particleSystem) => m_ParticleSystems.Remove(particleSystem);

    protected override void DoTrigger()
    {
        base.DoTrigger();
        if (m_PoolParticleFromService)
        {
            // With _usePositionOnly off, the anchor's rotation and local scale go along; otherwise
            // null is passed for both.
            IfAlive(m_VFXService)?.PlayParticles(m_ParticleType, Anchor.Position, _usePositionOnly ? null : Anchor.Euler, _usePositionOnly ? null : Anchor.LocalScale);
        }
        else if (m_StopOnTrigger)
        {
            StopAll();
        }
        else if (m_PlayRandomParticle)
        {
            IfAlive(m_ParticleSystems.GetRandomValue(null))?.Play();
        }
        else
        {
            foreach (var particles in m_ParticleSystems)
            {
                // _dontPlayIfAlreadyPlaying counts only in this branch, not for the service or for
                // an emitter chosen by chance.
                if (Alive(particles) && !(_dontPlayIfAlreadyPlaying && particles.IsAlive))
                {
                    particles.Play();
                }
            }
        }
    }

    private void StopAll()
    {
        // The service is told just the type and no place. The listed emitters are stopped as well,
        // whichever way was used to play.
        IfAlive(m_VFXService)?.StopParticles(m_ParticleType);
        foreach (var particles in m_ParticleSystems)
        {
            IfAlive(particles)?.Stop();
        }
    }
}
