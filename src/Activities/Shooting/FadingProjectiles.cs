using System;
using System.Collections.Generic;
using Engine;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A projectile that turns while it flies, and fades at the end of its way.</summary>
public abstract class FadingShootableObject : ShootableObject
{
    /// <summary>The parts that fade.</summary>
    [Authored]
    protected List<MeshRenderer> m_Renderers = [];

    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_FadeTime = 0.5f;

    [Authored]
    protected Transform m_ToRotate;

    [Authored]
    protected float m_DegPerSecondRotation = 720;

    private readonly List<Material> m_MaterialCopies = [];
    private TweenSequence m_FadeSequence;
    private float m_PercentToFade;
    private bool m_Fading;

    public override void LaunchTo(ShootableBehavior target, Vector3 targetPosition, float heightStrength, float duration, Action<ShootableObject, ShootableBehavior> onArrived)
    {
        base.LaunchTo(target, targetPosition, heightStrength, duration, onArrived);
        (m_PercentToFade, m_Fading) = ((duration - m_FadeTime) / duration, false);
        if (m_MaterialCopies.Count == 0)
        {
            foreach (var renderer in m_Renderers)
            {
                if (Alive(renderer) && renderer.Material is { } copy)
                {
                    m_MaterialCopies.Add(copy);
                }
            }
        }
    }

    protected override void UpdateVelocity()
    {
        base.UpdateVelocity();
        Turn();
        if (!m_Fading && FlightRatio > m_PercentToFade)
        {
            m_Fading = true;
            m_FadeSequence = Tweens.Sequence();
            m_MaterialCopies.ForEach(copy => m_FadeSequence.Join(copy.TweenAlpha("_Color", 0, m_FadeTime)));
        }
    }

    protected abstract void Turn();

    protected static void Spin(Transform turned, Vector3 axis, float degreesPerSecond)
    {
        if (Alive(turned))
        {
            turned.Rotation = Quaternion.AngleAxis(degreesPerSecond * Clock.Delta, axis) * turned.Rotation;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_FadeSequence?.Kill();
        m_MaterialCopies.ForEach(static copy => Destroy(copy));
        m_MaterialCopies.Clear();
    }
}

/// <summary>A hammer that turns head over handle.</summary>
public sealed class HammerShootableObject : FadingShootableObject
{
    protected override void Turn()
    {
        if (Alive(m_ToRotate))
        {
            Spin(m_ToRotate, m_ToRotate.Right, m_DegPerSecondRotation);
        }
    }
}

/// <summary>A whirlwind. Near the ground it raises dust.</summary>
public sealed class TornadoShootableObject : FadingShootableObject
{
    [Authored]
    private Transform m_OppositeToRotate;

    [Authored]
    private float m_DegPerSecondRotationOpposite = -900;

    /// <summary>No dust when the target lies higher above the start, in metres.</summary>
    [Authored]
    private float m_MaxY = 1.7f;

    [Authored]
    private SceneObject m_GroundVFX;

    public override void LaunchTo(ShootableBehavior target, Vector3 targetPosition, float heightStrength, float duration, Action<ShootableObject, ShootableBehavior> onArrived)
    {
        base.LaunchTo(target, targetPosition, heightStrength, duration, onArrived);
        IfAlive(m_GroundVFX)?.SetActive(targetPosition.Y - Transform.Position.Y < m_MaxY);
    }

    protected override void Turn()
    {
        Spin(m_ToRotate, Vector3.Up, m_DegPerSecondRotation);
        Spin(m_OppositeToRotate, Vector3.Up, m_DegPerSecondRotationOpposite);
    }
}

/// <summary>A whale that squirts as it leaves.</summary>
public sealed class WhaleShootableObject : ShootableObject
{
    [Authored]
    private List<ParticleEmitter> m_Particles = [];

    public override void LaunchTo(ShootableBehavior target, Vector3 targetPosition, float heightStrength, float duration, Action<ShootableObject, ShootableBehavior> onArrived)
    {
        base.LaunchTo(target, targetPosition, heightStrength, duration, onArrived);
        m_Particles.ForEach(static particles => IfAlive(particles)?.Play());
    }
}
