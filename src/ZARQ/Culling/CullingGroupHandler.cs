using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using RodedStudios;

namespace ZARQ.Culling;

/// <summary>Tells when a piece of the world, a few balls round it, comes into the player's sight and when it leaves it.</summary>
public class CullingGroupHandler : SceneComponent, IDisposable
{
    public const string GAMEPLAY_CAMERA_NAME = "GameplayCamera";

    /// <summary>The centres.</summary>
    [Authored]
    protected List<Transform> m_BoundingSphereLocations = [];

    /// <summary>Each centre's own size is its radius.</summary>
    [Authored]
    protected bool m_UseScaleAsRadius;

    [Authored]
    protected float m_BoundingSpheresRadius = 1;

    [Authored]
    protected string m_CameraName = GAMEPLAY_CAMERA_NAME;

    [Authored]
    protected bool m_IsStatic = true;

    [Authored]
    protected bool m_ForceVisible;

    /// <summary>Beyond the last distance it counts as out of sight.</summary>
    [Authored]
    protected float[] m_DistanceBands = [];

    /// <summary>Weak devices see less far.</summary>
    [Authored]
    protected bool m_ShiftDistancesForLowEnd;

    [Authored]
    protected RodedLODLimits m_CullingData;

    public bool IsInitialized => false;

    public bool IsAnyVisible => false;

    public bool IsAllVisible => false;

    public bool IsInvisible => true;

    public Vector3 Center => Transform.Position;

    public float Radius => m_BoundingSpheresRadius;

    public bool IsSimpleGroup => m_BoundingSphereLocations.Count == 1 && !m_UseScaleAsRadius;

    public event Action<CullingGroupHandler> OnBecomeVisible { add { } remove { } }

    public event Action<CullingGroupHandler> OnBecomeInvisible { add { } remove { } }

    public void UpdateCamera(Camera camera)
    {
    }

    public bool IsPointWithinGroup(Vector3 point) => false;

    public virtual void Initialize()
    {
    }

    public virtual void Dispose()
    {
    }

    protected virtual void OnFirstSphereVisible()
    {
    }

    protected virtual void OnAllSphereVisible()
    {
    }

    protected virtual void OnAllSpheresInvisible()
    {
    }
}
