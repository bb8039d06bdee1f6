using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Drifts by between the boat and the whale, and catches the water.</summary>
public class GRIQObstacle : SceneComponent, IDisposable
{
    public const float DEFAULT_SPEED = 1;

    /// <summary>In metres a second.</summary>
    [Authored]
    protected float m_MovementSpeed = DEFAULT_SPEED;

    [Authored]
    protected List<Collider> m_Colliders = [];

    /// <summary>How it bobs.</summary>
    [Authored]
    protected TimelinePlayer m_Timeline;

    public float MovementSpeed => m_MovementSpeed;

    public List<Collider> Colliders => m_Colliders;

    public virtual void Initialize()
    {
    }

    public virtual void Dispose()
    {
    }

    public virtual void ManualUpdate(float deltaTime)
    {
    }

    public virtual void OnSpawn() => TryPlayAnimation();

    public virtual void OnDespawn() => TryStopAnimation();

    /// <summary>Water hits it.</summary>
    public virtual void Wash()
    {
    }

    public virtual void TryPlayAnimation() => IfAlive(m_Timeline)?.Play(m_Timeline.Asset);

    public virtual void TryStopAnimation() => IfAlive(m_Timeline)?.Stop();

    protected override void OnDestroyed() => Dispose();
}
