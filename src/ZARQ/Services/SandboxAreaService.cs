/*
 * Turns a position into an area, and loads or unloads areas as that position changes. Initialize
 * indexes the outlines first; after StartGame each LateUpdateService picks the current area, sends
 * far ones away and asks for near ones, unless automatic handling is off and callers use the
 * manual methods. A location enters _loadedScenes when asked for, gains an entry in
 * _sandboxAreaHandlers when OnSceneLoaded reports it, and passes through _unloadingScenes on its
 * way out. Those three lists must agree, because AreaLoadedAndMerged and the end of UnloadAllAreas
 * are worked out from them.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Debugging;
using Roded.Services;
using ZARQ.Assets;
using ZARQ.Characters;
using ZARQ.GameScene;
using ZARQ.Services.Core;
using ZARQ.Store;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Services;

/// <summary>Knows where in the town the pup is, and lets the areas round it come and go.</summary>
public sealed class SandboxAreaService : SerializedService
{
    private const string DEVORNI_TAG = "SanxboxAreaService";

    /// <summary>How many neighbours of an area weak devices keep.</summary>
    [Authored]
    private int _lowMemoryMaxAreas = 3;

    /// <summary>
    /// Tells which packs a world needs. Without it IsLocationDownloaded counts each location as
    /// present.
    /// </summary>
    [Authored]
    private DLCWorldToPack _worldToPackScriptable;

    [Authored]
    private SandboxWorldHandler m_WorldHandler;

    [Authored]
    private SandboxAreaViewComponent m_SandboxAreaViewComponent;

    /// <summary>In its x and y lie the outlines of the areas: a map of the world's x and z.</summary>
    [Authored]
    private Transform m_SandboxBoundsAnchor;

    /// <summary>Where several fit, the first one counts.</summary>
    [Authored]
    private List<SandboxAreaBounds> m_SandboxAreaBounds = [];

    /// <summary>
    /// Filled in Initialize from m_SandboxAreaBounds and emptied in Dispose. Searches by place go
    /// through the list instead, since its order decides between overlapping outlines.
    /// </summary>
    private readonly Dictionary<Location, SandboxAreaBounds> _areaBoundsByLocation = [];

    // Asked for and not yet sent away: those still loading too.
    private readonly List<Location> _loadedScenes = [];
    /// <summary>
    /// Unloading has begun but OnAreaUnloaded hasn't come yet. IsRequested counts these too, so an
    /// area can't be loaded again before it is gone.
    /// </summary>
    private readonly List<Location> _unloadingScenes = [];
    /// <summary>
    /// TryUnloadScene refuses these, whichever way the request comes, and UnloadAllAreas doesn't
    /// wait for them.
    /// </summary>
    private readonly List<Location> _locationsKeptInMemory = [];
    /// <summary>
    /// Handlers of areas that have arrived. It lags behind _loadedScenes while something loads, and
    /// that gap is how the code tells asked for from there.
    /// </summary>
    private readonly List<SandboxAreaHandler> _sandboxAreaHandlers = [];
    /// <summary>
    /// Scratch space for UpdateCurrentAreaBounds, empty before and after its search.
    /// </summary>
    private readonly List<SandboxAreaBounds> _tempBoundsList = [];
    private readonly SandboxAssetLoader _assetLoader = new();
    /// <summary>
    /// Changed only by SetCurrentArea, and not cleared when the pup leaves all outlines, so there
    /// is still an area whose neighbours can be loaded.
    /// </summary>
    private SandboxAreaBounds _currentSandboxAreaBounds;
    private bool _hasGameStarted;
    private bool _autoHandleAreaResources = true;
    private bool _isUnloadingAllAreas;
    /// <summary>
    /// Handed to each load, automatic ones included, and keeps its value until the next manual call
    /// sets it.
    /// </summary>
    private bool _delayLoadedCallbackOnLowEnd;
    private Action _allAreasUnloaded;
    /// <summary>
    /// Waits for one arrival only: TellCurrentSceneLoaded clears it before calling it.
    /// </summary>
    private Action _currentSceneLoaded;
    private Action _areaLoadedAndMerged;
    private Action<Location, Location> _currentAreaChanged;
    private Action<SandboxAreaHandler> _areaUnload;
    private Action<Location> _areaStartLoading;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.SandboxArea;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.SandboxArea;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.SandboxArea;

    public override bool IsHandlingPauseManager => false;

    /// <summary>Where the pup is, or was before it left all areas.</summary>
    public Location CurrentLocation => Alive(_currentSandboxAreaBounds) ? _currentSandboxAreaBounds.LocationID : Location.None;

    /// <summary>
    /// Goes by the remembered area, so it keeps its answer outside all outlines, where GetWorldType
    /// finds no location.
    /// </summary>
    public World CurrentWorldType => GameConstants.GetWorld(CurrentLocation);

    /// <summary>Each area stands on the ground of its world, so there is nothing to merge.</summary>
    public bool IsMergingNavigation => false;

    public SandboxWorldHandler WorldHandler => m_WorldHandler;

    public List<SandboxAreaBounds> AreaBoundsList => m_SandboxAreaBounds;

    public Transform AreaBoundsAnchor => m_SandboxBoundsAnchor;

    public DLCWorldToPack DLCWorldToPack => _worldToPackScriptable;

    /// <summary>Each time that everything asked for is there.</summary>
    public event Action AreaLoadedAndMerged
    {
        add => Handlers.AddOnce(ref _areaLoadedAndMerged, value);
        remove => _areaLoadedAndMerged -= value;
    }

    /// <summary>The place before, and the new one.</summary>
    public event Action<Location, Location> CurrentAreaChanged
    {
        add => Handlers.AddOnce(ref _currentAreaChanged, value);
        remove => _currentAreaChanged -= value;
    }

    /// <summary>The area goes; its handler has been taken down.</summary>
    public event Action<SandboxAreaHandler> AreaUnload
    {
        add => Handlers.AddOnce(ref _areaUnload, value);
        remove => _areaUnload -= value;
    }

    public event Action<Location> AreaStartLoading
    {
        add => Handlers.AddOnce(ref _areaStartLoading, value);
        remove => _areaStartLoading -= value;
    }

    public event Action SandboxOnFocusGain
    {
        // Taking the handler away before adding it keeps it from being there twice: with A and B
        // registered, adding A again gives B, A. Taking away one that isn't there changes nothing.
        add => m_SandboxAreaViewComponent.OnSandboxFocusGain = m_SandboxAreaViewComponent.OnSandboxFocusGain - value + value;
        remove => m_SandboxAreaViewComponent.OnSandboxFocusGain -= value;
    }

    public event Action SandboxOnFocusLost
    {
        add => m_SandboxAreaViewComponent.OnSandboxFocusLost = m_SandboxAreaViewComponent.OnSandboxFocusLost - value + value;
        remove => m_SandboxAreaViewComponent.OnSandboxFocusLost -= value;
    }

    /// <summary>Which area a place lies in, loaded or not.</summary>
    public Location GetLocation(Vector3 position)
    {
        var point = To2D(position);
        // The first outline in list order wins where two overlap. This can differ from
        // CurrentLocation, which stays with the old area as long as its outline still holds the
        // pup.
        return m_SandboxAreaBounds.Find(bounds => Holds(bounds.ActualSizeCollider, point)) is { } found ? found.LocationID : Location.None;
    }

    public World GetWorldType(Vector3 position)
    {
        var location = GetLocation(position);
        // The debug world is asked about first, so a location that belongs to it is reported as
        // such whatever GetWorld would say.
        return GameConstants.IsPartOfTheWorld(location, World.DEBUG_WORLD) ? World.DEBUG_WORLD : GameConstants.GetWorld(location);
    }

    /// <summary>
    /// Null while the area is still loading, and again once TryUnloadScene has dropped its handler.
    /// During AreaUnload it is still found.
    /// </summary>
    [AliveOrNull]
    public SandboxAreaHandler GetSandboxAreaHandler(Location location)
    {
        foreach (var handler in _sandboxAreaHandlers)
        {
            if (handler.LocationID == location)
            {
                return handler;
            }
        }
        return null;
    }

    [AliveOrNull]
    public SandboxAreaBounds GetSandboxAreaBounds(Location location) => _areaBoundsByLocation.GetValueOrDefault(location);

    [AliveOrNull]
    public FtuxSandboxAreaHandler GetFtuxSandboxAreaHandler() => _sandboxAreaHandlers.OfType<FtuxSandboxAreaHandler>().FirstOrDefault();

    /// <summary>
    /// Goes by the handlers, so an area that is only asked for, or already on its way out, doesn't
    /// count.
    /// </summary>
    public bool IsInLoadedAreas(Vector3 position)
    {
        var point = To2D(position);
        return _sandboxAreaHandlers.Exists(handler => _areaBoundsByLocation.TryGetValue(handler.LocationID, out var bounds) && Holds(bounds.ActualSizeCollider, point));
    }

    /// <summary>Everything asked for is there, and what its world has in common too.</summary>
    public bool AreAllScenesLoaded() => _loadedScenes.TrueForAll(IsSceneLoaded) && m_WorldHandler.HasFinishedLoading();

    /// <summary>Whether one goes on foot there.</summary>
    public bool IsInPedestrianZone(Vector3 position) => IsInPedestrianZone(position, out _);

    public bool IsInPedestrianZone(Vector3 position, out AmbuloZoneData zone)
    {
        zone = GetPedestianZoneBounds(position);
        return zone is not null;
    }

    /// <summary>
    /// Looks through the zones of all listed areas, loaded or not, and returns the first that holds
    /// the place, or null.
    /// </summary>
    public AmbuloZoneData GetPedestianZoneBounds(Vector3 position)
    {
        var point = To2D(position);
        foreach (var bounds in m_SandboxAreaBounds)
        {
            foreach (var zone in bounds.AmbuloZoneDatas)
            {
                if (Holds(zone.m_ZoneCollider, point))
                {
                    return zone;
                }
            }
        }
        return null;
    }

    public Vector3? GetPedestrianZoneCenter(Vector3 position)
        => IsInPedestrianZone(position, out var zone) ? Convert2DToWorldPosition(zone.m_ZoneCollider.Bounds.Center) : null;

    public Vector3 Convert2DToWorldPosition(Vector2 point)
    {
        var height = m_SandboxBoundsAnchor.Position.Y;
        return m_SandboxBoundsAnchor.ToLocal(new Vector3(point.X, height, point.Y - height));
    }

    /// <summary>Some places on foot are only walked in from inside.</summary>
    public bool CanNavigateTo(Vector3 position)
        => !IsInPedestrianZone(position, out var zone) || !zone.m_NavOnlyWhenActive
            || FindCurrentCharacter() is not { } character || GetPedestianZoneBounds(character.Transform.Position) == zone;

    /// <summary>The packs that the location needs are on the device.</summary>
    public bool IsLocationDownloaded(Location location)
    {
        var world = GameConstants.GetWorld(location);
        // Nothing can be missing when there is no pack table, the world has no packs of its own,
        // or no pack service runs.
        if (!Alive(_worldToPackScriptable) || !_worldToPackScriptable.DoesWorldHaveDLC(world) || CoreServices.Get<IDLCService>() is not { } packs)
        {
            return true;
        }
        var isThere = true;
        foreach (var pack in _worldToPackScriptable.GetPacksForWorld(world) ?? [])
        {
            // One missing pack is enough for false: with a Required pack, a downloaded one and one
            // not downloaded, the result goes true, true, false. An empty pack list leaves it
            // true.
            isThere &= packs.GetDeliveryMode(pack) == PackDeliveryMode.Required || packs.IsRodedDownloadPackDownloaded(pack);
        }
        return isThere;
    }

    public override void Initialize()
    {
        base.Initialize();
        foreach (var bounds in m_SandboxAreaBounds)
        {
            // TryAdd must stand first in the condition, because it fills the index in every build;
            // only the message is limited to development builds. Of two entries with the same
            // location the first stays.
            if (!_areaBoundsByLocation.TryAdd(bounds.LocationID, bounds) && BuildInfo.IsDevelopmentBuild)
            {
                EngineLog.Error($"Area Bound with location id {bounds.LocationID} is added twice in the list", this);
            }
        }
        m_WorldHandler.Initialize();
        m_WorldHandler.OnWorldSetupLoaded += OnWorldSetupLoaded;
    }

    /// <summary>From now on areas come and go by themselves.</summary>
    public void StartGame() => _hasGameStarted = true;

    /// <summary>
    /// Runs whether or not areas are handled automatically, so asset anchors are served before
    /// StartGame and during manual loading too.
    /// </summary>
    public override void UpdateService(float deltaTime) => _assetLoader.UpdateLoader(deltaTime);

    public override void LateUpdateService(float deltaTime)
    {
        Loading.IsBesidePlay = _hasGameStarted && _autoHandleAreaResources;
        if (Loading.IsBesidePlay)
        {
            // Without a living character the map's zero point stands in, so an area is still
            // chosen and loaded.
            TryUpdateLoadedAreasAroundPosition(FindCurrentCharacter() is { } character ? To2D(character.Transform.Position) : Vector2.Zero);
        }
    }

    /// <summary>Off for those who move the pup far, and see to the areas themselves.</summary>
    public void SetAutoHandleAreaResources(bool isOn) => _autoHandleAreaResources = isOn;

    /// <summary>Loads what belongs round a place. When it isn't all there yet, <see cref="AreaLoadedAndMerged"/> tells.</summary>
    public bool ManualUpdateAreasAroundPosition(Vector3 position, bool delayOnLoadedEventForLowEnd)
    {
        // Must be set before the update, since the loads started there read it.
        _delayLoadedCallbackOnLowEnd = delayOnLoadedEventForLowEnd;
        TryUpdateLoadedAreasAroundPosition(To2D(position));
        // True means that nobody needs to wait. AreaLoadedAndMerged may already have been raised
        // during the call, if a load ended at once or an area was sent away, so a caller who
        // listens beforehand can learn of it both ways.
        return AreAllScenesLoaded();
    }

    /// <summary>Loads only the area itself. Told at once when it is there.</summary>
    public void ManualLoadCurrentAreaOnly(Vector3 position, Action onCurrentSceneLoaded, bool delayOnLoadedEventForLowEnd)
    {
        (_delayLoadedCallbackOnLowEnd, _currentSceneLoaded) = (delayOnLoadedEventForLowEnd, onCurrentSceneLoaded);
        // Comes after the callback is stored, because the load below may finish before it returns.
        // A callback that was still waiting from an earlier call has been replaced by then.
        UpdateCurrentAreaBounds(To2D(position));
        if (!Alive(_currentSandboxAreaBounds))
        {
            Devorni.LogError(DEVORNI_TAG, "Cannot load new areas, because current area is not defined.");
            return;
        }
        TryLoadScene(_currentSandboxAreaBounds);
        // Needed when the area was there already and TryLoadScene had nothing to do. If loading
        // has just told the caller, the callback is gone and this does nothing.
        TellCurrentSceneLoaded();
    }

    /// <summary>Areas then stay away until somebody switches them on again. Those kept in memory stay.</summary>
    public void UnloadAllAreas(Action onAllAreasUnloaded)
    {
        (_allAreasUnloaded, _isUnloadingAllAreas, _autoHandleAreaResources) = (onAllAreasUnloaded, true, false);
        // With nothing left to unload, the callback runs before this returns.
        ContinueUnloadingAllAreas();
    }

    /// <summary>These are loaded and stay, wherever the pup is.</summary>
    public void AddLocationKeptInMemory(params Location[] locations)
    {
        // Except drops those already kept and repeats among the new ones: with A kept, passing A,
        // B, B adds only B.
        _locationsKeptInMemory.AddRange(locations.Except(_locationsKeptInMemory).ToList());
        // Goes through the earlier ones too, so an area whose loading failed is asked for again.
        // Those already asked for are skipped in TryLoadScene.
        foreach (var location in _locationsKeptInMemory)
        {
            if (_areaBoundsByLocation.TryGetValue(location, out var bounds))
            {
                TryLoadScene(bounds);
            }
        }
    }

    /// <summary>
    /// Unloads nothing by itself. Under automatic handling the next turn may let these areas go, if
    /// the pup is outside their KeepInMemoryCollider.
    /// </summary>
    public void ClearLocationKeptInMemory() => _locationsKeptInMemory.Clear();

    public void TryUnloadUnreleasedAreas()
    {
        if (ZARQStore.AreUnreleasedPacksActive)
        {
            return;
        }
        // Works on a copy, because TryUnloadScene changes _loadedScenes during the loop.
        foreach (var location in _loadedScenes.Where(static location => !IsReleased(location)).ToArray())
        {
            TryUnloadScene(location);
        }
    }

    /// <summary>
    /// Rebuilds nothing, as each area stands on its world's ground. It only raises
    /// AreaLoadedAndMerged for those who wait for the answer, and only if everything asked for is
    /// there.
    /// </summary>
    public void RebuildNavMeshSurface() => OnNavigationSurfacesMergingCompleted();

    public void MergeNavigationSurfaces() => OnNavigationSurfacesMergingCompleted();

    public void UpdateAllRadarPathObstacles(Vector3 position)
    {
        // Reaches only areas whose handler is there now; one that arrives later isn't told.
        _sandboxAreaHandlers.ForEach(handler => handler.TryEnableRadarPathObstacles(position));
        OnNavigationSurfacesMergingCompleted();
    }

    public void DisableAllRadarPathObstacles()
    {
        _sandboxAreaHandlers.ForEach(static handler => handler.DisableRadarPathObstacles());
        OnNavigationSurfacesMergingCompleted();
    }

    public void SetFtuxStatus(bool isFtux)
    {
        foreach (var handler in _sandboxAreaHandlers.OfType<FtuxSandboxAreaHandler>())
        {
            handler.SetFtuxStatus(isFtux);
        }
    }

    /// <summary>From now on these show their assets when they are seen.</summary>
    public void AddAssetAnchors(List<AssetAnchor> assetAnchors) => _assetLoader.AddAssetAnchors(assetAnchors, Transform);

    /// <summary>Takes the same list that was added.</summary>
    public void RemoveAssetAnchors(List<AssetAnchor> assetAnchors) => _assetLoader.RemoveAssetAnchors(assetAnchors);

    public void OnCameraSwitch(Camera camera) => _assetLoader.OnCameraSwitch(camera);

    /// <summary>
    /// Callbacks and events are cleared before anything is taken down, so nothing that the later
    /// steps set off reaches a listener.
    /// </summary>
    public override void Dispose()
    {
        _hasGameStarted = Loading.IsBesidePlay = false;
        (_currentSceneLoaded, _allAreasUnloaded, _isUnloadingAllAreas) = (null, null, false);
        (_areaLoadedAndMerged, _currentAreaChanged, _areaUnload, _areaStartLoading) = (null, null, null, null);
        _locationsKeptInMemory.Clear();
        foreach (var handler in _sandboxAreaHandlers)
        {
            Guard.Run(handler, static gone => gone.Dispose());
        }
        _sandboxAreaHandlers.Clear();
        m_SandboxAreaBounds.ForEach(static bounds => bounds.Dispose());
        _loadedScenes.Clear();
        _unloadingScenes.Clear();
        _areaBoundsByLocation.Clear();
        _tempBoundsList.Clear();
        _assetLoader.Dispose();
        m_WorldHandler.Dispose();
        base.Dispose();
    }

    protected override void OnAppQuitting() => _assetLoader.IsApplicationQuitting = true;

    /// <summary>
    /// Null when there is no character service, no character, or one that is no longer alive.
    /// </summary>
    private static Character FindCurrentCharacter() => IfAlive(Locator.Get<CharacterService>()?.CurrentCharacter);

    /// <summary>
    /// A missing outline holds no point, so an area without a StartLoadingCollider is never loaded
    /// as a neighbour, only as the current area or one kept in memory.
    /// </summary>
    private static bool Holds(PolygonCollider outline, Vector2 point) => Alive(outline) && outline.Contains(point);

    /// <summary>
    /// A location that no character locks counts as released.
    /// </summary>
    private static bool IsReleased(Location location)
        => !GameConstants.LockedLocationToCharacter.TryGetValue(location, out var character) || GameConstants.IsAvailableInGame(character);

    /// <summary>
    /// Height is dropped and z becomes the second coordinate: (10, 4, 25) enters as (10, 25, 0),
    /// and the anchor then carries it to where the outlines lie. Every point passed to Holds must
    /// come through here.
    /// </summary>
    private Vector2 To2D(Vector3 position) => m_SandboxBoundsAnchor.ToWorld(new Vector3(position.X, position.Z, 0));

    private void TryUpdateLoadedAreasAroundPosition(Vector2 point)
    {
        // The order matters: both steps below measure from the current area, and unloading first
        // frees the old ones before new ones are asked for.
        UpdateCurrentAreaBounds(point);
        TryUnloadOldAreas(point);
        TryLoadNewAreas(point);
    }

    private void UpdateCurrentAreaBounds(Vector2 point)
    {
        var current = _currentSandboxAreaBounds;
        // The old area keeps the pup where outlines overlap, so the current area doesn't flip back
        // and forth along a border.
        if (Alive(current) && Holds(current.ActualSizeCollider, point))
        {
            return;
        }
        // Neighbours first: one drives from area to area.
        _tempBoundsList.Clear();
        if (Alive(current))
        {
            foreach (var location in current.ConnectedLocations)
            {
                if (_areaBoundsByLocation.TryGetValue(location, out var neighbour))
                {
                    _tempBoundsList.Add(neighbour);
                }
            }
        }
        // Neighbours are now in the list twice, which does no harm because the search ends at the
        // first match.
        _tempBoundsList.AddRange(m_SandboxAreaBounds);
        foreach (var bounds in _tempBoundsList)
        {
            if (bounds != current && Holds(bounds.ActualSizeCollider, point))
            {
                SetCurrentArea(bounds);
                break;
            }
        }
        _tempBoundsList.Clear();
        // A pup that was left beside all areas wakes up in the nearest, or the town would never come.
        if (!Alive(_currentSandboxAreaBounds) && FindNearestArea(point) is { } nearest)
        {
            SetCurrentArea(nearest);
        }
    }

    /// <summary>
    /// Squared lengths give the same order as lengths: distances 3 and 5 compare as 9 and 25. Null
    /// when no area has a living outline.
    /// </summary>
    [AliveOrNull]
    private SandboxAreaBounds FindNearestArea(Vector2 point)
        => m_SandboxAreaBounds.Where(static bounds => Alive(bounds.ActualSizeCollider)).MinBy(bounds => (bounds.ActualSizeCollider.ClosestPoint(point) - point).LengthSquared);

    private void SetCurrentArea(SandboxAreaBounds bounds)
    {
        var previous = CurrentLocation;
        _currentSandboxAreaBounds = bounds;
        // The field is set and the world handler told before the event, so listeners already find
        // the new area in CurrentLocation. The previous location has to be read before that.
        m_WorldHandler.ProcessCurrentLocation(bounds.LocationID);
        Guard.Raise(_currentAreaChanged, previous, bounds.LocationID);
    }

    private void TryUnloadOldAreas(Vector2 point)
    {
        var hasUnloaded = false;
        foreach (var bounds in m_SandboxAreaBounds)
        {
            var location = bounds.LocationID;
            // An area without a handler is still loading and can't be sent away yet; a later turn
            // comes back to it.
            if (bounds == _currentSandboxAreaBounds || !_loadedScenes.Contains(location) || _locationsKeptInMemory.Contains(location)
                || _unloadingScenes.Contains(location) || GetSandboxAreaHandler(location) is null || Holds(bounds.KeepInMemoryCollider, point))
            {
                continue;
            }
            // The keep outline must enclose the start outline. If loading starts within 100 units
            // and keeping ends at 120, an area that came at 99 stays at 110 and goes at 121. A
            // point inside the start outline alone would load and unload the area in turn, so both
            // directions refuse it.
            if (Holds(bounds.StartLoadingCollider, point))
            {
                EngineLog.Error($"[Sandbox Area Service] Unloading of scene {location} is cancelled: KeepInMemoryCollider does not contain StartLoadingCollider", bounds);
            }
            else
            {
                hasUnloaded |= TryUnloadScene(location);
            }
        }
        if (hasUnloaded)
        {
            OnNavigationSurfacesMergingCompleted();
        }
    }

    private void TryLoadNewAreas(Vector2 point)
    {
        if (!Alive(_currentSandboxAreaBounds))
        {
            Devorni.LogError(DEVORNI_TAG, "Cannot load new areas, because current area is not defined.");
            return;
        }
        // The current area is asked for without the release and outline checks that its neighbours
        // must pass.
        TryLoadScene(_currentSandboxAreaBounds);
        var hasUnloaded = false;
        var neighbours = _currentSandboxAreaBounds.ConnectedLocations;
        if (BenchmarkService.IsLowTierDevice && neighbours.Count > _lowMemoryMaxAreas)
        {
            var byDistance = ByDistance(neighbours, point);
            // With five neighbours and a limit of three, the two farthest are sent away even
            // inside their keep outline. Math.Min is needed because ByDistance drops locations
            // without bounds, and fewer than the limit may remain.
            neighbours = byDistance.GetRange(0, Math.Min(_lowMemoryMaxAreas, byDistance.Count));
            foreach (var location in byDistance.Except(neighbours))
            {
                hasUnloaded |= TryUnloadScene(location);
            }
        }
        foreach (var location in neighbours)
        {
            if (!IsReleased(location) || !_areaBoundsByLocation.TryGetValue(location, out var bounds) || IsRequested(location)
                || GetSandboxAreaHandler(location) is not null || !Holds(bounds.StartLoadingCollider, point))
            {
                continue;
            }
            if (Holds(bounds.KeepInMemoryCollider, point))
            {
                TryLoadScene(bounds);
            }
            else
            {
                EngineLog.Error($"[Sandbox Area Service] Loading of scene {location} is cancelled: KeepInMemoryCollider does not contain StartLoadingCollider", bounds);
            }
        }
        if (hasUnloaded)
        {
            OnNavigationSurfacesMergingCompleted();
        }
    }

    /// <summary>
    /// Locations without bounds must be filtered out first, or the index lookup in the sorting
    /// would throw.
    /// </summary>
    private List<Location> ByDistance(List<Location> neighbours, Vector2 point)
        => [.. neighbours.Where(_areaBoundsByLocation.ContainsKey).OrderBy(location => (_areaBoundsByLocation[location].StartLoadingCollider.ClosestPoint(point) - point).LengthSquared)];

    private bool IsRequested(Location location) => _loadedScenes.Contains(location) || _unloadingScenes.Contains(location);

    private bool IsSceneLoaded(Location location)
        => _areaBoundsByLocation.TryGetValue(location, out var bounds) && bounds.IsLoaded && GetSandboxAreaHandler(location) is not null;

    private void TryLoadScene(SandboxAreaBounds bounds)
    {
        var location = bounds.LocationID;
        // An area that is still unloading is turned away here as well; under automatic handling a
        // later turn asks again once it is gone.
        if (location == Location.None || IsRequested(location) || !IsLocationDownloaded(location))
        {
            return;
        }
        // It may be there before this returns.
        _loadedScenes.Add(location);
        // If the load ends at once, OnSceneLoaded has already run, so AreaStartLoading can come
        // after the area's arrival.
        if (bounds.TryLoadScene(OnSceneLoaded, _delayLoadedCallbackOnLowEnd))
        {
            Guard.Raise(_areaStartLoading, location);
        }
        else
        {
            _loadedScenes.Remove(location);
        }
    }

    private void OnSceneLoaded(SandboxAreaBounds bounds)
    {
        if (!Alive(bounds.AreaHandler))
        {
            // It couldn't be loaded. The next turns ask again; nobody may wait for it meanwhile.
            _loadedScenes.Remove(bounds.LocationID);
        }
        else if (!_sandboxAreaHandlers.Contains(bounds.AreaHandler))
        {
            _sandboxAreaHandlers.Add(bounds.AreaHandler);
        }
        // While everything is being sent away, an arrival is unloaded again and nobody is told
        // that it came.
        if (_isUnloadingAllAreas)
        {
            ContinueUnloadingAllAreas();
            return;
        }
        TellCurrentSceneLoaded();
        // Also checked after a failure: if two of three areas are there and the third fails, it
        // has left the list, and those who wait for the rest are told now.
        if (AreAllScenesLoaded())
        {
            OnNavigationSurfacesMergingCompleted();
        }
    }

    private void TellCurrentSceneLoaded()
    {
        // Any arrival leads here, so the current area itself must be checked.
        if (_currentSceneLoaded is { } loaded && IsSceneLoaded(CurrentLocation))
        {
            _currentSceneLoaded = null;
            loaded();
        }
    }

    private bool TryUnloadScene(Location location)
    {
        if (_locationsKeptInMemory.Contains(location) || !_loadedScenes.Contains(location) || !_areaBoundsByLocation.TryGetValue(location, out var bounds) || !bounds.IsLoaded)
        {
            return false;
        }
        // The location changes lists before the call, so that OnAreaUnloaded finds it even if it
        // comes at once. Added afterwards, it would stay in _unloadingScenes and block each later
        // load. A refusal puts it back.
        _loadedScenes.Remove(location);
        _unloadingScenes.Add(location);
        if (!bounds.TryUnloadScene(OnAreaUnloaded))
        {
            _unloadingScenes.Remove(location);
            _loadedScenes.Add(location);
            return false;
        }
        // Runs backwards because entries are removed on the way. Listeners hear of the handler
        // while it is still in the list.
        for (var i = _sandboxAreaHandlers.Count - 1; i >= 0; i--)
        {
            if (_sandboxAreaHandlers[i] is var handler && handler.LocationID == location)
            {
                Guard.Raise(_areaUnload, handler);
                _sandboxAreaHandlers.RemoveAt(i);
            }
        }
        return true;
    }

    private void OnAreaUnloaded(SandboxAreaBounds bounds)
    {
        _unloadingScenes.Remove(bounds.LocationID);
        if (_isUnloadingAllAreas)
        {
            ContinueUnloadingAllAreas();
        }
    }

    // Areas that are still coming go as soon as they are there, so that whoever waits for the end gets it.
    private void ContinueUnloadingAllAreas()
    {
        // A copy, newest first, since TryUnloadScene takes entries out. Areas still loading are
        // refused there and stay listed, which keeps the end below from being reached until
        // OnSceneLoaded comes back here.
        foreach (var location in Enumerable.Reverse(_loadedScenes).ToArray())
        {
            TryUnloadScene(location);
        }
        // The flag is asked again because an unload that ends at once re-enters this method and
        // may already have finished the job. Both fields are reset before the callback, so it can
        // start another unloading.
        if (_isUnloadingAllAreas && _unloadingScenes.Count == 0 && _loadedScenes.TrueForAll(_locationsKeptInMemory.Contains))
        {
            _isUnloadingAllAreas = false;
            var unloaded = _allAreasUnloaded;
            _allAreasUnloaded = null;
            unloaded?.Invoke();
        }
    }

    /// <summary>
    /// The one place that raises AreaLoadedAndMerged. Listeners may hear it many times, and with no
    /// areas asked for it depends on the world handler alone.
    /// </summary>
    private void OnNavigationSurfacesMergingCompleted()
    {
        if (AreAllScenesLoaded())
        {
            Guard.Raise(_areaLoadedAndMerged);
        }
    }

    /// <summary>
    /// What a world has in common may arrive after its last area; then this is the call that lets
    /// the event through.
    /// </summary>
    private void OnWorldSetupLoaded() => OnNavigationSurfacesMergingCompleted();
}
