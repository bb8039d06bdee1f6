using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Services;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Characters;

/// <summary>Tells things of the town that the pup is about to run into them.</summary>
public sealed class CollisionController : BaseCharacterController
{
    /// <summary>The direction of a cast that hardly moves: it finds only colliders that the pup touches.</summary>
    private static readonly Vector3 s_shortWay = new(0.01f, 0.01f, 0.01f);

    [Authored]
    private CapsuleCollider m_CapsuleCollider;

    private readonly RayHit[] m_RaycastHits = new RayHit[16];
    private readonly List<WorldObjectCastReceiver> m_Receivers = [];
    private LocalTransformController m_LocalTransformController;
    private Vector3 m_CastToPosition;
    private Vector3 m_CapsulePosition;

    /// <summary>The middles of the two round ends, in the world.</summary>
    public static (Vector3 First, Vector3 Second) GetCapsulePoints(CapsuleCollider capsule)
    {
        var half = Vector3.Up * ((capsule.Height - capsule.Radius * 2) * 0.5f);
        return (capsule.Transform.ToWorld(capsule.Center + half), capsule.Transform.ToWorld(capsule.Center - half));
    }

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_LocalTransformController = character.GetCharacterController<LocalTransformController>();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_LocalTransformController = null;
        m_Receivers.Clear();
        Array.Clear(m_RaycastHits);
    }

    /// <summary>Looks where the pup will be in the next frame.</summary>
    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (deltaTime <= 0 || !Alive(m_Character) || !Alive(m_CapsuleCollider))
        {
            return;
        }
        var center = m_CapsuleCollider.Transform.ToWorld(m_CapsuleCollider.Center);
        m_CastToPosition = Alive(m_LocalTransformController) ? center + m_LocalTransformController.LocalVelocity * deltaTime : m_CapsulePosition;
        m_CapsulePosition = center;
    }

    /// <summary>Notifies all receivers in the pup's way. Receivers that need a tap are notified only if the tap was on them.</summary>
    public void DoCollisionCast()
    {
        var count = DoCapsuleCast(m_CastToPosition, m_RaycastHits, LayerConstants.LayerMasks.COLLISION_DETECTION);
        var tapped = Locator.Get<TouchNavigationService>() is { CheckActiveReceivers: true } touches ? touches.TouchActiveReceivers : null;
        for (var i = 0; i < count; i++)
        {
            var hit = m_RaycastHits[i];
            if (hit.Collider.GetComponent<WorldObjectCastReceiver>() is { } receiver && (tapped is null || !receiver.IsActivatedByTouch || tapped.Contains(receiver)))
            {
                m_Receivers.Add(receiver);
                Guard.Run(receiver, (m_Character, hit), static (met, by) => met.OnCastReceived(by.m_Character, by.hit));
            }
        }
        foreach (var receiver in m_Receivers)
        {
            Guard.Run(receiver, static met => met.OnCastingComplete());
        }
        m_Receivers.Clear();
    }

    /// <summary>Sweeps the pup's body toward a point.</summary>
    /// <returns>How many hits are in the buffer.</returns>
    public int DoCapsuleCast(Vector3 castToPosition, RayHit[] raycastHits, int layerMask)
    {
        if (!Alive(m_CapsuleCollider))
        {
            return 0;
        }
        var (first, second) = GetCapsulePoints(m_CapsuleCollider);
        var way = castToPosition - m_CapsulePosition;
        way = way == Vector3.Zero ? s_shortWay : way;
        return Queries.CapsuleCast(first, second, m_CapsuleCollider.Radius, way.Normalized, raycastHits, way.Length, layerMask);
    }
}
