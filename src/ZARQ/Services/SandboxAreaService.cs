using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.GameScene;
using ZARQ.Store;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Services;

/// <summary>Knows where in the town the pup is, and lets the areas round it come and go.</summary>
public sealed class SandboxAreaService : SerializedService
{
    [Authored]
    private DLCWorldToPack _worldToPackScriptable;

    [Authored]
    private SandboxWorldHandler m_WorldHandler;

    /// <summary>In its x and y lie the outlines of the areas: a map of the world's x and z.</summary>
    [Authored]
    private Transform m_SandboxBoundsAnchor;

    [Authored]
    private List<SandboxAreaBounds> m_SandboxAreaBounds = [];

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.SandboxArea;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.SandboxArea;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.SandboxArea;

    public override bool IsHandlingPauseManager => false;

    /// <summary>Where the pup is, or was before it left all areas.</summary>
    public Location CurrentLocation => Location.None;

    public World CurrentWorldType => GameConstants.GetWorld(CurrentLocation);

    public bool IsMergingNavigation => false;

    public SandboxWorldHandler WorldHandler => m_WorldHandler;

    public List<SandboxAreaBounds> AreaBoundsList => m_SandboxAreaBounds;

    public Transform AreaBoundsAnchor => m_SandboxBoundsAnchor;

    public DLCWorldToPack DLCWorldToPack => _worldToPackScriptable;

    /// <summary>Each time that everything asked for is there.</summary>
    public event Action AreaLoadedAndMerged { add { } remove { } }

    /// <summary>The place before, and the new one.</summary>
    public event Action<Location, Location> CurrentAreaChanged { add { } remove { } }

    /// <summary>The area goes; its handler has been taken down.</summary>
    public event Action<SandboxAreaHandler> AreaUnload { add { } remove { } }

    public event Action<Location> AreaStartLoading { add { } remove { } }

    public event Action SandboxOnFocusGain { add { } remove { } }

    public event Action SandboxOnFocusLost { add { } remove { } }

    /// <summary>Which area a place lies in, loaded or not.</summary>
    public Location GetLocation(Vector3 position) => Location.None;

    public World GetWorldType(Vector3 position) => GameConstants.GetWorld(GetLocation(position));

    [AliveOrNull]
    public SandboxAreaHandler GetSandboxAreaHandler(Location location) => null;

    [AliveOrNull]
    public SandboxAreaBounds GetSandboxAreaBounds(Location location) => null;

    [AliveOrNull]
    public FtuxSandboxAreaHandler GetFtuxSandboxAreaHandler() => null;

    public bool IsInLoadedAreas(Vector3 position) => false;

    public bool AreAllScenesLoaded() => false;

    /// <summary>Whether one goes on foot there.</summary>
    public bool IsInPedestrianZone(Vector3 position) => IsInPedestrianZone(position, out _);

    public bool IsInPedestrianZone(Vector3 position, out AmbuloZoneData zone)
    {
        zone = GetPedestianZoneBounds(position);
        return zone is not null;
    }

    public AmbuloZoneData GetPedestianZoneBounds(Vector3 position) => null;

    public Vector3? GetPedestrianZoneCenter(Vector3 position) => null;

    public Vector3 Convert2DToWorldPosition(Vector2 point) => new(point.X, 0, point.Y);

    /// <summary>Some places on foot are only walked in from inside.</summary>
    public bool CanNavigateTo(Vector3 position) => true;

    /// <summary>The packs that the location needs are on the device.</summary>
    public bool IsLocationDownloaded(Location location) => true;

    /// <summary>From now on areas come and go by themselves.</summary>
    public void StartGame()
    {
    }

    /// <summary>Off for those who move the pup far, and see to the areas themselves.</summary>
    public void SetAutoHandleAreaResources(bool isOn)
    {
    }

    /// <summary>Loads what belongs round a place. When it isn't all there yet, <see cref="AreaLoadedAndMerged"/> tells.</summary>
    public bool ManualUpdateAreasAroundPosition(Vector3 position, bool delayOnLoadedEventForLowEnd) => false;

    /// <summary>Loads only the area itself. Told at once when it is there.</summary>
    public void ManualLoadCurrentAreaOnly(Vector3 position, Action onCurrentSceneLoaded, bool delayOnLoadedEventForLowEnd)
    {
    }

    /// <summary>Areas then stay away until somebody switches them on again.</summary>
    public void UnloadAllAreas(Action onAllAreasUnloaded)
    {
    }

    /// <summary>These are loaded and stay, wherever the pup is.</summary>
    public void AddLocationKeptInMemory(params Location[] locations)
    {
    }

    public void ClearLocationKeptInMemory()
    {
    }

    public void TryUnloadUnreleasedAreas()
    {
    }

    public void RebuildNavMeshSurface()
    {
    }

    public void MergeNavigationSurfaces()
    {
    }

    public void UpdateAllRadarPathObstacles(Vector3 position)
    {
    }

    public void DisableAllRadarPathObstacles()
    {
    }

    public void SetFtuxStatus(bool isFtux)
    {
    }

    /// <summary>From now on these show their assets when they are seen.</summary>
    public void AddAssetAnchors(List<AssetAnchor> assetAnchors)
    {
    }

    /// <summary>Takes the same list that was added.</summary>
    public void RemoveAssetAnchors(List<AssetAnchor> assetAnchors)
    {
    }

    public void OnCameraSwitch(Camera camera)
    {
    }
}
