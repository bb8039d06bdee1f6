using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Shoots one gush of water.</summary>
public class WaterCanonController : CharacterShootingController
{
    [Authored]
    protected List<ParticleEmitter> m_ProjectileParticles = [];

    [Authored]
    protected List<ParticleEmitter> m_StartParticles = [];

    [Authored]
    protected Transform m_ParticleAnchorLookingAtTarget;
}
