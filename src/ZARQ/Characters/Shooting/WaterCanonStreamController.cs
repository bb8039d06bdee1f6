using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>A stream of water that goes on until somebody stops it.</summary>
public class WaterCanonStreamController : BaseCharacterController
{
    protected const string STOP_TRIGGER = "Stop";
    protected const string SHOOT_TRIGGER = "Shoot";
    protected const string SHOOT_RATIO = "ShootRatio";
    protected const string LOOPING_SFX_TAG = "WaterCannonStream";

    [Authored]
    protected Transform m_CannonMeshAnchor;

    [Authored]
    protected List<Animator> m_WaterCanonStreamAnimators = [];

    [Authored]
    protected List<ParticleEmitter> m_ProjectileParticles = [];

    [Authored]
    protected List<ParticleEmitter> m_StartParticles = [];

    /// <summary>Holds the particles of the stream.</summary>
    [Authored]
    protected Transform m_CannonParticles;

    [Authored]
    protected bool m_ParentCannonParticlesToMesh = true;

    public void Shoot(Vector3 targetPosition)
    {
    }

    public void SetTarget(Vector3 targetPosition)
    {
    }

    public void Stop()
    {
    }

    /// <param name="ratio">How strong, 0 to 1.</param>
    public void SetRatio(float ratio)
    {
    }

    /// <param name="distanceRatio">1 is as far as it can go.</param>
    public void SetProjectileDistance(float distanceRatio)
    {
    }

    public void SetOverrideController(AnimatorController animatorController)
    {
    }

    public void ResetControllerOverrides()
    {
    }
}
