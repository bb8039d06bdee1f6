using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using ZARQ.WorldObjects;
using ZARQ.Worlds;
using ZARQ.Zones;

namespace ZARQ.Minigames.YOLF;

/// <summary>Takes hens in that come before the coop, and gives each a place inside.</summary>
public sealed class ChickenCoopArea : SceneComponent, IDisposable
{
    private readonly Collider[] m_SearchColliders = new Collider[25];
    private readonly HashSet<WorldObjectZoneDetectionReceiver> m_ChickensInArea = [];

    [Authored, Needed]
    private BoxCollider m_Area;

    /// <summary>Perches, in the order in which they are taken.</summary>
    [Authored]
    private List<Transform> m_ChickenAnchors = [];

    [Authored, Needed]
    private Transform m_PeckoraAnchor;

    private int m_ChickensInCoop;
    private Action<WorldObject> m_OnChickenEnterCoop;

    public event Action<WorldObject> OnChickenEnterCoop { add => Handlers.AddOnce(ref m_OnChickenEnterCoop, value); remove => m_OnChickenEnterCoop -= value; }

    public void UpdateArea() => FindChickensInArea();

    private void FindChickensInArea()
    {
        var count = Queries.OverlapBox(m_Area.Bounds.Center, m_Area.Bounds.Extents, Engine.Numbers.Quaternion.Identity, m_SearchColliders, LayerConstants.LayerMasks.DETECTION);
        for (var i = 0; i < count; i++)
        {
            if (m_SearchColliders[i].GetComponent<WorldObjectZoneDetectionReceiver>() is { WorldObject: { } chicken } zone && m_ChickensInArea.Add(zone))
            {
                OnChickenEnterArea(chicken);
            }
        }
        Array.Clear(m_SearchColliders, 0, count);
    }

    /// <summary>Wherever she is.</summary>
    public void TakeIn(WorldObject chicken)
    {
        if (chicken.GetComponentInChildren<WorldObjectZoneDetectionReceiver>() is { } zone && m_ChickensInArea.Add(zone))
        {
            OnChickenEnterArea(chicken);
        }
    }

    public void Dispose()
    {
        m_ChickensInArea.Clear();
        m_OnChickenEnterCoop = null;
    }

    private Transform GetNextChickenAnchor() => m_ChickenAnchors[m_ChickensInCoop++ % m_ChickenAnchors.Count];

    private void OnChickenEnterArea(WorldObject chicken)
    {
        chicken.ForceEndCurrentState();
        if (chicken.Context?.GetActiveBehaviour<ChickenInCoopBehaviour>() is { } walk)
        {
            walk.MoveToTarget(walk is PeckoraCoopBehaviour ? m_PeckoraAnchor : GetNextChickenAnchor());
        }
        m_OnChickenEnterCoop?.Invoke(chicken);
    }
}
