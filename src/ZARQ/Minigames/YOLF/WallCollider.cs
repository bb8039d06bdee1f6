using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.Minigames.YOLF;

/// <summary>A fence, which sends flocks that press against it along itself; the longer they do, the more.</summary>
public sealed class WallCollider : SceneComponent, IDisposable
{
    /// <summary>Looks where they run when they have just come.</summary>
    [Authored, Needed]
    private Transform m_DirectionCollisionStart;

    /// <summary>Looks where they run after some time.</summary>
    [Authored, Needed]
    private Transform m_DirectionStayMax;

    /// <summary>In seconds.</summary>
    [Authored]
    private float m_TimeForMaxDirection = 2;

    /// <summary>Flocks listen to nobody with a lower one.</summary>
    [Authored]
    private int m_Priority = 1;

    private readonly HashSet<Collider> m_CollidingColliders = [];
    private IReadOnlyDictionary<RigidBody, ChickenBehaviour> m_ReadOnlyChickenMap;
    private Vector3 m_Direction;
    private float m_TimeAtCollisionStart;

    public void Initialize(IReadOnlyDictionary<RigidBody, ChickenBehaviour> chickens)
    {
        m_ReadOnlyChickenMap = chickens;
        m_Direction = m_DirectionCollisionStart.Forward;
    }

    public void UpdateCollider(float deltaTime)
    {
        if (m_CollidingColliders.Count > 0)
        {
            m_TimeAtCollisionStart += deltaTime;
            m_Direction = Vector3.Lerp(m_DirectionCollisionStart.Forward, m_DirectionStayMax.Forward, Maths.Clamp01(m_TimeAtCollisionStart / m_TimeForMaxDirection));
        }
    }

    public void Dispose()
    {
        m_ReadOnlyChickenMap = null;
        m_CollidingColliders.Clear();
    }

    protected override void OnContactBegan(Contact contact) => m_CollidingColliders.Add(contact.Other);

    protected override void OnContactStayed(Contact contact)
    {
        if (IfAlive(contact.Other.Body) is { } body && m_ReadOnlyChickenMap?.GetValueOrDefault(body) is { } chicken && Alive(chicken))
        {
            chicken.ChickenFlock?.SetDirectionOverride(m_Direction, m_Priority);
        }
    }

    protected override void OnContactEnded(Contact contact)
    {
        m_CollidingColliders.Remove(contact.Other);
        if (m_CollidingColliders.Count == 0)
        {
            m_TimeAtCollisionStart = 0;
            m_Direction = m_DirectionCollisionStart.Forward;
        }
    }
}
