using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;

namespace ZARQ.Characters;

/// <summary>A stream of water that runs until it is stopped. The activity decides what the water does.</summary>
public sealed class WaterCanonStreamController : BaseCharacterController
{
    private const string STOP_TRIGGER = "Stop";
    private const string SHOOT_TRIGGER = "Shoot";
    private const string SHOOT_RATIO = "ShootRatio";
    private const string LOOPING_SFX_TAG = "WaterCannonStream";

    [Authored]
    private Transform m_CannonMeshAnchor;

    [Authored]
    private List<Animator> m_WaterCanonStreamAnimators = [];

    [Authored]
    private List<ParticleEmitter> m_ProjectileParticles = [];

    [Authored]
    private List<ParticleEmitter> m_StartParticles = [];

    /// <summary>Holds the particles of the stream.</summary>
    [Authored]
    private Transform m_CannonParticles;

    [Authored]
    private bool m_ParentCannonParticlesToMesh = true;

    private readonly List<AnimatorController> m_DefaultAnimatorControllers = [];
    private bool m_IsShooting;
    private Vector3 m_TargetPosition;
    private float m_DistanceRatio = 1;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_DefaultAnimatorControllers.Clear();
        m_WaterCanonStreamAnimators.ForEach(animator => m_DefaultAnimatorControllers.Add(animator.Controller));
    }

    public override void Dispose()
    {
        base.Dispose();
        m_DefaultAnimatorControllers.Clear();
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (m_IsShooting)
        {
            Aim();
        }
    }

    /// <summary>Starts the stream, or only aims it anew if it is already running.</summary>
    public void Shoot(Vector3 targetPosition)
    {
        SetTarget(targetPosition);
        if (m_ParentCannonParticlesToMesh && Alive(m_CannonParticles) && Alive(m_CannonMeshAnchor))
        {
            m_CannonParticles.SetParent(m_CannonMeshAnchor);
            m_CannonParticles.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        }
        if (m_IsShooting)
        {
            return;
        }
        m_IsShooting = true;
        ForEachParticles(static particles => particles.Play(withChildren: false));
        foreach (var animator in m_WaterCanonStreamAnimators)
        {
            animator.SetFloat(SHOOT_RATIO, 0);
            animator.ResetTrigger(STOP_TRIGGER);
            animator.SetTrigger(SHOOT_TRIGGER);
        }
        if (!AudioManager.IsInstanceNull)
        {
            // The end of the last stream may still be heard.
            AudioManager.Instance.RemoveLoopingSFX(LOOPING_SFX_TAG);
            AudioManager.Instance.PlayLoopingSFX(LOOPING_SFX_TAG, "ZARQ_Spec_WaterStream_START", "ZARQ_Spec_WaterStream_LOOP", "ZARQ_Spec_WaterStream_END", 1, false);
        }
    }

    public void SetTarget(Vector3 targetPosition)
    {
        m_TargetPosition = targetPosition;
        Aim();
    }

    public void Stop()
    {
        if (!m_IsShooting)
        {
            return;
        }
        m_IsShooting = false;
        if (m_ParentCannonParticlesToMesh && Alive(m_CannonParticles))
        {
            m_CannonParticles.SetParent(Transform);
        }
        ForEachParticles(static particles => particles.Stop(withChildren: false));
        m_WaterCanonStreamAnimators.ForEach(static animator => animator.SetTrigger(STOP_TRIGGER));
        if (!AudioManager.IsInstanceNull)
        {
            AudioManager.Instance.StopLoopingSFX(LOOPING_SFX_TAG, false);
        }
    }

    /// <param name="ratio">How strong, 0 to 1.</param>
    public void SetRatio(float ratio) => m_WaterCanonStreamAnimators.ForEach(animator => animator.SetFloat(SHOOT_RATIO, ratio));

    /// <param name="distanceRatio">1 is as far as it can go.</param>
    public void SetProjectileDistance(float distanceRatio)
    {
        m_DistanceRatio = distanceRatio;
        m_ProjectileParticles.ForEach(particles => particles.Transform.LocalScale = new Vector3(1, 1, distanceRatio));
    }

    public void SetOverrideController(AnimatorController animatorController) => m_WaterCanonStreamAnimators.ForEach(animator => animator.Controller = animatorController);

    public void ResetControllerOverrides()
    {
        for (var i = 0; i < m_DefaultAnimatorControllers.Count; i++)
        {
            m_WaterCanonStreamAnimators[i].Controller = m_DefaultAnimatorControllers[i];
        }
    }

    private void Aim()
    {
        if (!m_ParentCannonParticlesToMesh && Alive(m_CannonParticles))
        {
            m_CannonParticles.LookAt(m_TargetPosition);
        }
        if (Alive(m_CannonMeshAnchor))
        {
            m_CannonMeshAnchor.LookAt(m_TargetPosition);
        }
        m_ProjectileParticles.ForEach(particles => WaterJet.Aim(particles, m_TargetPosition, m_DistanceRatio));
    }

    private void ForEachParticles(Action<ParticleEmitter> action)
    {
        m_ProjectileParticles.ForEach(action);
        foreach (var particles in m_StartParticles)
        {
            if (!m_ProjectileParticles.Contains(particles))
            {
                action(particles);
            }
        }
    }
}
