using System;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A wave of particles. It stays where it is; they run to the target, and the first that breaks there has arrived.</summary>
public sealed class WaveShootableObject : ShootableObject
{
    public const int SEND_ARRIVED_CALLBACK_PARTICLES = 1;
    public const float DEFAULT_SHOOT_DURATION = 0.5f;
    public const float ANIM_BLEND_ON_VAL = 1;
    public const float ANIM_BLEND_OFF_VAL = 0;

    /// <summary>Far away they are faster, not only longer on their way.</summary>
    [Authored]
    private bool _adjustSpeed = true;

    [Authored]
    private float _maxParticles = 3;

    [Authored]
    private string m_AnimatorBlendParamName = "WaveBlend";

    /// <summary>The wave begins where it is.</summary>
    [Authored, Needed]
    private Animator m_WaveAnimator;

    [Authored]
    private ParticleEmitter m_WaveParticleSystem;

    /// <summary>Here they break. As it was authored it tells how far the wave reaches.</summary>
    [Authored, Needed]
    private Transform m_WaveEndCollider;

    [Authored]
    private float m_MinimumDistanceToCollider = 3;

    [Authored]
    private bool _waitForCollisionParticlesToEnd;

    private bool m_PlayingParticle;
    private int m_CurrentParticleCount;
    private int m_ParticlesLaunchedCount;
    private int m_ParticlesDestroyedCount;
    private float m_MaxColliderMag;
    private bool m_HasOnArrivedCalled;
    private bool _checkCollisionParticles;

    public override void LaunchTo(ShootableBehavior target, Vector3 targetPosition, float heightStrength, float duration, Action<ShootableObject, ShootableBehavior> onArrived)
    {
        (m_CurrentParticleCount, m_ParticlesLaunchedCount, m_ParticlesDestroyedCount, m_HasOnArrivedCalled) = (0, 0, 0, false);
        var origin = m_WaveAnimator.Transform;
        var way = targetPosition - origin.Position;
        if (Alive(m_WaveParticleSystem))
        {
            m_WaveParticleSystem.SimulationSpeed = duration > 0 ? DEFAULT_SHOOT_DURATION / duration : float.MaxValue;
            if (way.Length > m_MaxColliderMag)
            {
                var further = way.Length / m_MaxColliderMag;
                m_WaveParticleSystem.Lifetime *= further;
                m_WaveParticleSystem.StartSize *= further;
                if (_adjustSpeed)
                {
                    m_WaveParticleSystem.StartSpeed *= further;
                }
            }
        }
        if (way != Vector3.Zero)
        {
            origin.Forward = way.Normalized;
        }
        m_WaveEndCollider.Position = way.Length < m_MinimumDistanceToCollider ? origin.Position + way.Normalized * m_MinimumDistanceToCollider : targetPosition;
        BeginWithoutFlight(target, targetPosition, heightStrength, duration, onArrived);
        m_PlayingParticle = true;
        m_WaveAnimator.SetFloat(m_AnimatorBlendParamName, ANIM_BLEND_ON_VAL);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        m_MaxColliderMag = Vector3.Distance(m_WaveEndCollider.LocalPosition, m_WaveAnimator.Transform.LocalPosition);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!m_PlayingParticle || !Alive(m_WaveParticleSystem))
        {
            return;
        }
        if (_checkCollisionParticles && !IsAnyAlive())
        {
            m_PlayingParticle = false;
            Stop(callOnArrived: false, destroy: true);
            return;
        }
        BreakAtTheEnd();
        var change = m_WaveParticleSystem.Count - m_CurrentParticleCount;
        if (change == 0)
        {
            return;
        }
        m_CurrentParticleCount = m_WaveParticleSystem.Count;
        if (change > 0)
        {
            OnParticlesCame(change);
        }
        else
        {
            OnParticlesGone(-change);
        }
    }

    private void BreakAtTheEnd()
    {
        var start = m_WaveAnimator.Transform.Position;
        var reach = Vector3.Distance(start, m_WaveEndCollider.Position);
        foreach (ref var particle in m_WaveParticleSystem.Particles)
        {
            if (Vector3.Distance(start, particle.Position) > reach)
            {
                particle.Age = particle.Lifetime;
            }
        }
    }

    private void OnParticlesCame(int count)
    {
        if (m_ParticlesLaunchedCount >= _maxParticles)
        {
            return;
        }
        m_ParticlesLaunchedCount += count;
        if (m_ParticlesLaunchedCount >= _maxParticles)
        {
            m_WaveAnimator.SetFloat(m_AnimatorBlendParamName, ANIM_BLEND_OFF_VAL);
        }
    }

    private void OnParticlesGone(int count)
    {
        m_ParticlesDestroyedCount += count;
        if (m_ParticlesDestroyedCount >= _maxParticles && !_waitForCollisionParticlesToEnd)
        {
            m_PlayingParticle = false;
            var isNews = !m_HasOnArrivedCalled;
            m_HasOnArrivedCalled = true;
            Stop(isNews, destroy: true);
        }
        else if (m_ParticlesDestroyedCount >= SEND_ARRIVED_CALLBACK_PARTICLES && !m_HasOnArrivedCalled)
        {
            (m_HasOnArrivedCalled, _checkCollisionParticles) = (true, _waitForCollisionParticlesToEnd);
            OnArrived();
        }
    }

    private bool IsAnyAlive() => m_WaveParticleSystem.GetComponentsInChildren<ParticleEmitter>().Exists(static particles => particles.IsAlive);
}
