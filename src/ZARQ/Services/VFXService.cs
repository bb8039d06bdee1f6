using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Services;

/// <summary>The effects that the whole town shares: one of each kind, moved to wherever it is needed next.</summary>
public class VFXService : SerializedService
{
    public enum eParticleType
    {
        NONE = 0,
        IMPACT = 1,
        SWARM_RED = 2,
        SWARM_PURPLE = 3,
        SWARM_YELLOW = 4,
        COMPASS_TARGET = 5,
        DIN0_IMPACT = 6,
        SPAWN_PUFF = 7,
        DESPAWN_PUFF = 8,
        FALLING_LEAVES = 9,
        VALDRO_IMPACT = 10,
        GENERIC_SUCCESS = 11,
        BUCKET_POOF = 12,
        METEOR_SOCCER_GOAL = 13,
    }

    [Serializable]
    public class sParticlesByType
    {
        public eParticleType ParticleType;
        public ParticleEmitter ParticleSystem;
        public Animator Animator;
        public string OnAnim = "";
        public string OffAnim = "";

        public void ResetTriggers()
        {
        }
    }

    [Authored]
    protected List<sParticlesByType> m_Particles = [];

    [Authored]
    protected SunLight m_Lighting;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.VFX;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.VFX;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.VFX;

    /// <param name="rotation">Degrees.</param>
    public void PlayParticles(eParticleType particleType, Vector3 position, Vector3? rotation = null, Vector3? scale = null)
    {
    }

    /// <param name="clear">What flies already goes too.</param>
    public void StopParticles(eParticleType particleType, bool clear = false)
    {
    }

    /// <summary>Keeps an effect for one object until it lets it go. False when somebody has it, even the asker.</summary>
    public bool ReserveParticles(eParticleType particleType, SceneObject owner) => false;

    public void ReleaseParticles(eParticleType particleType, SceneObject owner)
    {
    }

    public void PlayParticleAnimation(eParticleType particleType)
    {
    }

    public void StopParticleAnimation(eParticleType particleType)
    {
    }

    /// <summary>Turns the sun, in degrees.</summary>
    public void SetLightProperties(Vector3 eulerAngles)
    {
    }

    public void RestoreLightProperties()
    {
    }

    public void SetOcclusionHandlerActive(bool active)
    {
    }
}
