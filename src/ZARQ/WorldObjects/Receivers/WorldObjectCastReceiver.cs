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

    public bool IsActivatedByTouch => m_IsActivatedByTouch;

    public void Initialize(WorldObjectCollisionHandler collisionHandler)
    {
    }

    public void Dispose()
    {
    }

    public void OnCastReceived(Character character, RayHit hit)
    {
    }

    public void OnCastingComplete()
    {
    }
}
