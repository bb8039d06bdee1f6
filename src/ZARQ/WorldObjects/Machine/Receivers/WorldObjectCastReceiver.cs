using System;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>A part of a world object that pups can bump into.</summary>
public class WorldObjectCastReceiver : SceneComponent, IDisposable
{
    /// <summary>It counts only while the player has sent the pup to it.</summary>
    [Authored]
    protected bool m_IsActivatedByTouch;

    private WorldObjectCollisionHandler m_CollisionHandler;

    public bool IsActivatedByTouch => m_IsActivatedByTouch;

    public void Initialize(WorldObjectCollisionHandler collisionHandler) => m_CollisionHandler = collisionHandler;

    public void Dispose() => m_CollisionHandler = null;

    public void OnCastReceived(Character character, RayHit hit) => IfAlive(m_CollisionHandler)?.OnCastReceived(this, character, hit);

    /// <summary>The first part of an object that is told passes on what all of them met.</summary>
    public void OnCastingComplete() => IfAlive(m_CollisionHandler)?.OnCastingComplete();
}
