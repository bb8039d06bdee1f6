/*
 * Holds the settings for playing particles, either from the emitters listed here or by a type that
 * VFXService defines. Further flags choose when to stop them and whether to play a random one.
 */
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Plays particles: the object's own, or an effect that the whole town shares.</summary>
public class WorldObjectParticleBehaviour : WorldObjectTriggerBehaviour
{
    [Authored]
    protected List<ParticleEmitter> m_ParticleSystems = [];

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

    [Authored]
    protected bool m_ShowOnVisibleStatusChange;

    [Authored]
    protected bool _dontPlayIfAlreadyPlaying;

    /// <summary>
    /// Empty and not virtual: calling it leaves m_ParticleSystems as it was, and a derived class
    /// can't override it.
    /// </summary>
    public void AddParticleSystem(ParticleEmitter particleSystem)
    {
    }

    public void RemoveParticleSystem(ParticleEmitter particleSystem)
    {
    }
}
