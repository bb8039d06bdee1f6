using System;
using System.Collections.Generic;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;
using RodedStudios;
using ZARQ.Services.Core;

namespace ZARQ.Culling;

/// <summary>Tells when a piece of the world, a few balls round it, comes into the player's sight and when it leaves it.</summary>
public class CullingGroupHandler : SceneComponent, IDisposable
{
    public const string GAMEPLAY_CAMERA_NAME = "GameplayCamera";

    /// <summary>The centres.</summary>
    [Authored]
    protected List<Transform> m_BoundingSphereLocations = [];

    /// <summary>The scale of each centre is the radius of its sphere.</summary>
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

    private CullingSpheres m_Group;
    private int m_NumVisible;
    private Action<CullingGroupHandler> m_OnBecomeVisible;
    private Action<CullingGroupHandler> m_OnBecomeInvisible;

    public bool IsInitialized => m_Group is not null;

    public bool IsAnyVisible => m_NumVisible > 0;

    public bool IsAllVisible => m_NumVisible == m_BoundingSphereLocations.Count;

    public bool IsInvisible => m_NumVisible == 0;

    public Vector3 Center => m_BoundingSphereLocations.Count > 0 ? m_BoundingSphereLocations[0].Position : Transform.Position;

    public float Radius => MathF.Max(Transform.LocalScale.X, MathF.Max(Transform.LocalScale.Y, Transform.LocalScale.Z)) * m_BoundingSpheresRadius;

    public bool IsSimpleGroup => m_BoundingSphereLocations.Count == 1 && !m_UseScaleAsRadius;

    public event Action<CullingGroupHandler> OnBecomeVisible { add => Handlers.AddOnce(ref m_OnBecomeVisible, value); remove => m_OnBecomeVisible -= value; }

    public event Action<CullingGroupHandler> OnBecomeInvisible { add => Handlers.AddOnce(ref m_OnBecomeInvisible, value); remove => m_OnBecomeInvisible -= value; }

    public virtual void Initialize()
    {
        if (IsInitialized)
        {
            return;
        }
        m_Group = new CullingSpheres { Camera = CameraManager.Existing?[m_CameraName] };
        if (!Alive(m_Group.Camera))
        {
            EngineLog.Error("Could not find MainCamera for Culling", this);
        }
        foreach (var location in m_BoundingSphereLocations)
        {
            m_Group.Spheres.Add((location.Position, RadiusOf(location)));
        }
        m_Group.Reach = FindReach();
        m_Group.Changed = OnCullingStateChanged;
        if (!m_IsStatic)
        {
            m_Group.Follow(Transform, OnMoved);
        }
        UpdateState();
    }

    /// <summary>For one that is made while sorting: a ball round its own place.</summary>
    internal void SetUp(float radius, float distance) => (m_BoundingSphereLocations, m_BoundingSpheresRadius, m_DistanceBands) = ([Transform], radius, [distance]);

    public void UpdateCamera(Camera camera) => m_Group?.Camera = camera;

    public bool IsPointWithinGroup(Vector3 point)
        => m_BoundingSphereLocations.Exists(location => (location.Position - point).LengthSquared < RadiusOf(location) * RadiusOf(location));

    public virtual void Dispose()
    {
        (m_OnBecomeVisible, m_OnBecomeInvisible) = (null, null);
        m_Group?.Dispose();
        m_Group = null;
    }

    protected override void OnDestroyed() => Dispose();

    protected virtual void OnFirstSphereVisible() => Guard.Raise(m_OnBecomeVisible, this);

    protected virtual void OnAllSphereVisible()
    {
    }

    protected virtual void OnAllSpheresInvisible() => Guard.Raise(m_OnBecomeInvisible, this);

    private void OnMoved()
    {
        for (var i = 0; i < m_Group.Spheres.Count; i++)
        {
            m_Group.Spheres[i] = (m_BoundingSphereLocations[i].Position, m_Group.Spheres[i].Radius);
        }
    }

    private void OnCullingStateChanged(int sphere, bool isVisible) => UpdateState();

    private void UpdateState()
    {
        var count = 0;
        for (var i = 0; i < m_BoundingSphereLocations.Count; i++)
        {
            count += m_ForceVisible || m_Group.IsVisible(i) ? 1 : 0;
        }
        var before = m_NumVisible;
        m_NumVisible = count;
        if (count == before)
        {
            return;
        }
        if (count == 0)
        {
            OnAllSpheresInvisible();
            return;
        }
        if (before == 0)
        {
            OnFirstSphereVisible();
        }
        if (IsAllVisible)
        {
            OnAllSphereVisible();
        }
    }

    private float RadiusOf(Transform location) => m_UseScaleAsRadius ? location.LocalScale.X : Radius;

    private float FindReach()
    {
        if (m_DistanceBands.Length == 0)
        {
            return float.PositiveInfinity;
        }
        var last = m_DistanceBands[^1];
        return BenchmarkService.IsLowTierDevice && m_ShiftDistancesForLowEnd && Alive(m_CullingData)
            ? Maths.Lerp(last, m_DistanceBands.Length > 1 ? m_DistanceBands[^2] : 0, Maths.Clamp01(m_CullingData.LowEndDistanceBandShift))
            : last;
    }
}
