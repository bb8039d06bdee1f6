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

    private readonly List<sCollisionData> m_CollisionsThisFrame = [];
    private WorldObjectContext m_Context;

    public void Initialize(WorldObjectContext context)
    {
        m_Context = context;
        m_CastReceivers.RemoveAll(static receiver => !Alive(receiver));
        foreach (var receiver in m_CastReceivers)
        {
            receiver.Initialize(this);
        }
    }

    public void Dispose()
    {
        m_Context = null;
        foreach (var receiver in m_CastReceivers)
        {
            receiver.Dispose();
        }
        m_CollisionsThisFrame.Clear();
    }

    public void OnCastReceived(WorldObjectCastReceiver receiver, Character character, RayHit hit)
        => m_CollisionsThisFrame.Add(new sCollisionData { CastReceiver = receiver, Character = character, HitInfo = hit });

    public void OnCastingComplete()
    {
        if (m_CollisionsThisFrame.Count > 0)
        {
            IfAlive(m_Context)?.OnCollisionReceived(m_CollisionsThisFrame);
            m_CollisionsThisFrame.Clear();
        }
    }

    /// <summary>Whether this part was met; to be asked while a collision is being answered.</summary>
    public bool IsReceiverInCollision(int receiverIndex)
        => receiverIndex >= 0 && receiverIndex < m_CastReceivers.Count
            && m_CollisionsThisFrame.Exists(met => ReferenceEquals(met.CastReceiver, m_CastReceivers[receiverIndex]));
}
