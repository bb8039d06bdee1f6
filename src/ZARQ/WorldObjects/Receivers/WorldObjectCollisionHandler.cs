using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Gathers where a pup is about to bump into a world object, and tells its state of it once.</summary>
public class WorldObjectCollisionHandler : SceneComponent, IDisposable
{
    public struct sCollisionData
    {
        public WorldObjectCastReceiver CastReceiver;
        public Character Character;
        public RayHit HitInfo;
    }

    [Authored]
    protected List<WorldObjectCastReceiver> m_CastReceivers = [];

    public void Initialize(WorldObjectContext context)
    {
    }

    public void Dispose()
    {
    }

    public void OnCastReceived(WorldObjectCastReceiver receiver, Character character, RayHit hit)
    {
    }

    public void OnCastingComplete()
    {
    }

    /// <summary>Whether this part was met; to be asked while a collision is being answered.</summary>
    public bool IsReceiverInCollision(int receiverIndex) => false;
}
