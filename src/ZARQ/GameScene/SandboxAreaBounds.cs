using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.GameScene;

/// <summary>An area on the map of the town: its outline, its neighbours, and the scene that is loaded when one comes near.</summary>
public sealed class SandboxAreaBounds : SceneComponent, IDisposable
{
    public const float ActualColliderScaleRatio = 1.2f;
    public const float StartLoadingScaleRatio = 1.35f;
    public const float KeepInMemoryScaleRatio = 1.5f;

    [Authored]
    private Location m_LocationID;

    /// <summary>In the order in which one may come into them.</summary>
    [Authored]
    private List<Location> m_ConnectedLocations = [];

    [Authored]
    private PolygonCollider m_ActualSizeCollider;

    [Authored]
    private PolygonCollider m_StartLoadingCollider;

    [Authored]
    private PolygonCollider m_KeepInMemoryCollider;

    [Authored]
    private List<AmbuloZoneData> m_AmbuloZoneDatas = [];

    public Location LocationID
    {
        get => m_LocationID;
        set => m_LocationID = value;
    }

    public List<Location> ConnectedLocations => m_ConnectedLocations;

    /// <summary>Who is in here is in the area.</summary>
    public PolygonCollider ActualSizeCollider => m_ActualSizeCollider;

    /// <summary>From here on the area is loaded.</summary>
    public PolygonCollider StartLoadingCollider => m_StartLoadingCollider;

    /// <summary>Outside of this it goes.</summary>
    public PolygonCollider KeepInMemoryCollider => m_KeepInMemoryCollider;

    /// <summary>Where one goes on foot.</summary>
    public List<AmbuloZoneData> AmbuloZoneDatas => m_AmbuloZoneDatas;

    public SandboxAreaHandler AreaHandler { get; private set; }

    public bool IsLoaded => Alive(AreaHandler);

    /// <summary>False while it is still coming or going.</summary>
    public bool TryLoadScene(Action<SandboxAreaBounds> onSceneLoaded, bool delayOnLoadedForLowEnd) => false;

    public bool TryUnloadScene(Action<SandboxAreaBounds> onSceneUnloaded) => false;

    /// <summary>Makes the three outlines from one.</summary>
    public void AutoSetAreaBounds(PolygonCollider outline, Vector2 positionOffset, float sizeScaleValue)
    {
    }

    public Vector2 ModifyPoint(Vector2 point, float ratio, Vector2 offset) => point * ratio + offset;

    public void Dispose()
    {
    }
}
