using System;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>A part of a world object that pups can bump into.</summary>
public class WorldObjectCastReceiver : SceneComponent, IDisposable
{
    /// <summary>Collisions count only if the player has sent the pup to this object.</summary>
    [Authored]
    protected bool m_IsActivatedByTouch;

    private WorldObjectCollisionHandler m_CollisionHandler;

    public bool IsActivatedByTouch => m_IsActivatedByTouch;

    public void Initialize(WorldObjectCollisionHandler collisionHandler) => m_CollisionHandler = collisionHandler;

    public void Dispose() => m_CollisionHandler = null;

    public void OnCastReceived(Character character, RayHit hit) => IfAlive(m_CollisionHandler)?.OnCastReceived(this, character, hit);

    /// <summary>Called on the first part of an object, after all its parts have been notified of their collisions.</summary>
    public void OnCastingComplete() => IfAlive(m_CollisionHandler)?.OnCastingComplete();
}
