using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Roded.Flow;
using Roded.Utilities;
using ZARQ.Assets;
using ZARQ.EditorTools;
using ZARQ.Ftux;
using ZARQ.Seasonal;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.GameScene;

/// <summary>
/// Stands at the top of an area's scene: brings the area to life when it has been loaded, and takes it down. World
/// objects and anchors that stand below it need not be listed; it finds them.
/// </summary>
public class SandboxAreaHandler : SceneComponent, IValidator, IDisposable
{
    public const float LowEndInitializationDelay = 1.5f;

    [Authored]
    protected PathSurface m_NavigationSurface;

    [Authored]
    protected Location m_SceneName;

    /// <summary>As a rule the ground of the whole world is walked on, not that of the area.</summary>
    [Authored]
    protected bool m_DontDisableNavigationSurface;

    [Authored]
    protected ServicesHandler m_ServiceHandler;

    [Authored]
    protected List<RadarPathObstacle> m_RadarPathObstacles = [];

    [Authored]
    protected List<WorldObject> m_WorldObjects = [];

    [Authored]
    protected List<AssetAnchor> m_AssetAnchors = [];

    [Authored]
    protected List<SeasonalAssetAnchor> m_SeasonalAssetAnchors = [];

    [Authored]
    protected bool m_HasCustomLighting;

    [Authored]
    protected LightingService.LightingData m_LightingData = new();

    [Authored]
    protected bool m_InitializePostProcess;

    [Authored]
    protected bool m_EnableBloomPostProcess;

    [Authored]
    protected bool m_OverrideBloomCullingMask;

    [Authored]
    protected int m_BloomCameraLayerMask;

    [Authored]
    protected bool m_EnableEnginePostProcess = true;

    [Authored]
    protected AssetReference m_CustomPostProcessProfile;

    private readonly List<BaseAssetAnchor> _loadingSeasonalAnchors = [];
    private readonly List<AssetAnchor> _dynamicAssetAnchors = [];
    private readonly List<SeasonalAssetAnchor> _reloadableSeasonalAnchors = [];
    private readonly Timer _lowEndDelayTimer = new(LowEndInitializationDelay);
    private Action _onAreaInitialized;

    // Changes each time the area is initialized, so that steps begun before the last Dispose stop.
    private object _life;
    private SeasonalProgressionService _seasonalProgressionService;
    private bool _hasGathered;
    private bool _isReload;
    private bool _reloadOnLoadEnd;
    private bool _delayLowEndLoadedCallback;

    [AliveOrNull]
    public virtual PathSurface NavigationSurface => m_NavigationSurface;

    public Location LocationID
    {
        get => m_SceneName;
        set => m_SceneName = value;
    }

    internal IReadOnlyList<WorldObject> WorldObjects => m_WorldObjects;

    /// <summary>True when it is ready at once; else it is told later.</summary>
    public bool OnSceneLoaded(Action onAreaInitialized, bool delayOnLoadedCallbackForLowEnd)
    {
        Gather();
        if (m_HasCustomLighting)
        {
            Locator.Get<LightingService>()?.OverrideLighting(m_LightingData);
        }
        if (m_InitializePostProcess)
        {
            SandboxWorldSetup.SetUpPostProcess(m_EnableBloomPostProcess, m_OverrideBloomCullingMask, m_BloomCameraLayerMask, m_EnableEnginePostProcess, m_CustomPostProcessProfile);
        }
        IfAlive(m_ServiceHandler)?.InitializeServices();
        _seasonalProgressionService = Locator.Get<SeasonalProgressionService>();
        if (Lessons.IsInProgress)
        {
            GameEventDispatcher.AddEventHandler<FtuxGameEvent>(OnFtuxEvent);
        }
        _delayLowEndLoadedCallback = delayOnLoadedCallbackForLowEnd && BenchmarkService.IsLowTierDevice;
        _onAreaInitialized = onAreaInitialized;
        _life = new object();
        if (Loading.IsWatched)
        {
            InitializeInSteps(m_WorldObjects, () =>
            {
                LoadSeasonalAnchors();
                if (_loadingSeasonalAnchors.Count == 0)
                {
                    OnAreaLoaded(true);
                }
            });
            return false;
        }
        InitializeWorldObjects(m_WorldObjects);
        LoadSeasonalAnchors();
        if (_loadingSeasonalAnchors.Count > 0)
        {
            return false;
        }
        if (!_delayLowEndLoadedCallback)
        {
            _onAreaInitialized = null;
        }
        OnAreaLoaded(true);
        return !_delayLowEndLoadedCallback;
    }

    /// <summary>From now on its props come and go with the eye of the player.</summary>
    public void OnAreaLoaded(bool sendCallback)
    {
        AddAnchors(m_AssetAnchors);
        if (sendCallback)
        {
            SendAreaInitializedCallback();
        }
    }

    public void TryEnableRadarPathObstacles(Vector3 position) => m_RadarPathObstacles.ForEach(obstacle => obstacle.TryEnableObstacle(position));

    public void DisableRadarPathObstacles() => m_RadarPathObstacles.ForEach(static obstacle => obstacle.DisableObstacle());

    /// <summary>Disposes of all that is here. While somebody plays a frame has no time for hundreds, and they go one after another.</summary>
    public void TakeDown(Action onTakenDown)
    {
        if (!Loading.IsWatched)
        {
            Dispose();
            onTakenDown();
            return;
        }
        var going = new Queue<WorldObject>(m_WorldObjects);
        Loading.DoInSteps(() =>
        {
            if (Alive(this))
            {
                if (going.TryDequeue(out var next))
                {
                    if (Alive(next))
                    {
                        Guard.Run(next, static gone => gone.Dispose());
                    }
                    return false;
                }
                Dispose();
            }
            onTakenDown();
            return true;
        });
    }

    public virtual void Dispose()
    {
        if (Alive(m_ServiceHandler))
        {
            m_ServiceHandler.CleanUpServices();
            m_ServiceHandler.RemoveServices();
        }
        _life = null;
        DisposeAll(m_WorldObjects);
        RemoveAnchors(m_AssetAnchors);
        UnloadDynamicAssetAnchors();
        (_lowEndDelayTimer.OnDone, _onAreaInitialized) = (null, null);
        _lowEndDelayTimer.Stop();
        _loadingSeasonalAnchors.Clear();
        _reloadableSeasonalAnchors.Clear();
        DisposeAll(m_SeasonalAssetAnchors);
        if (Alive(_seasonalProgressionService))
        {
            _seasonalProgressionService.OnCurrencyChanged -= ReloadSeasonalAssets;
        }
        _seasonalProgressionService = null;
        GameEventDispatcher.RemoveEventHandler<FtuxGameEvent>(OnFtuxEvent);
    }

    protected override void OnCreated()
    {
        // Opened on its own, to look at, it keeps its own ground.
        if (FlowManager.Existing is not null)
        {
            IfAlive(m_NavigationSurface)?.ComponentEnabled = m_DontDisableNavigationSurface;
            DisableRadarPathObstacles();
        }
    }

    protected override void OnFrame() => _lowEndDelayTimer.Update();

    // Everything in the area's folder is found here. Anchors inside a world object belong to that object.
    private void Gather()
    {
        if (_hasGathered)
        {
            return;
        }
        _hasGathered = true;
        var roots = SceneObject.Scene?.Roots ?? [SceneObject];
        m_WorldObjects.AddRange(roots.SelectMany(static root => root.GetComponentsInChildren<WorldObject>(includeInactive: true)).Except(m_WorldObjects).ToList());
        m_AssetAnchors.AddRange(FindAll<AssetAnchor>(roots).Except(m_AssetAnchors).ToList());
        m_SeasonalAssetAnchors.AddRange(FindAll<SeasonalAssetAnchor>(roots).Except(m_SeasonalAssetAnchors).ToList());
        var obstacles = FindAll<RadarPathObstacle>(roots).Except(m_RadarPathObstacles).ToList();
        obstacles.ForEach(static obstacle => obstacle.DisableObstacle());
        m_RadarPathObstacles.AddRange(obstacles);
    }

    private static IEnumerable<T> FindAll<T>(IEnumerable<SceneObject> roots) where T : SceneComponent
        => roots.SelectMany(static root => root.GetComponentsInChildren<T>(includeInactive: true));

    // A frame has no time for hundreds.
    private void InitializeInSteps(List<WorldObject> worldObjects, Action then)
    {
        var life = _life;
        var coming = new Queue<WorldObject>(worldObjects.Where(static known => Alive(known)));
        foreach (var worldObject in coming)
        {
            worldObject.WaitsForArea = true;
        }
        Loading.DoInSteps(() =>
        {
            if (!Alive(this) || _life != life)
            {
                return true;
            }
            if (coming.TryDequeue(out var next))
            {
                if (Alive(next))
                {
                    next.WaitsForArea = false;
                    InitializeWorldObject(next, Locator.Get<WorldObjectService>());
                }
                return false;
            }
            then();
            return true;
        });
    }

    private void InitializeWorldObjects(List<WorldObject> worldObjects)
    {
        var service = Locator.Get<WorldObjectService>();
        foreach (var worldObject in worldObjects.Where(static known => Alive(known)).ToArray())
        {
            InitializeWorldObject(worldObject, service);
        }
    }

    private void InitializeWorldObject(WorldObject worldObject, WorldObjectService service)
    {
        // Its behaviours ask for it, and it may lie beyond the outline of its area.
        worldObject.CurrentLocation = LocationID;
        Guard.Run(worldObject, service, static (added, registry) =>
        {
            if (Alive(registry))
            {
                registry.RegisterWorldObject(added);
            }
            else
            {
                added.Initialize();
            }
        });
    }

    private void LoadSeasonalAnchors()
    {
        _loadingSeasonalAnchors.Clear();
        _isReload = false;
        var isTreatVisualInvalid = !Alive(_seasonalProgressionService) || _seasonalProgressionService.IsTreatVisualInvalid;
        foreach (var anchor in m_SeasonalAssetAnchors.Where(static known => Alive(known)).ToArray())
        {
            if (anchor.IsTreatsAnchor)
            {
                // Also before its season, which may begin with the end of the lessons.
                _reloadableSeasonalAnchors.Add(anchor);
            }
            else
            {
                InstantiateSeasonalAnchor(anchor);
            }
        }
        if (!isTreatVisualInvalid)
        {
            _reloadableSeasonalAnchors.ForEach(InstantiateSeasonalAnchor);
        }
    }

    private void InstantiateSeasonalAnchor(SeasonalAssetAnchor anchor)
    {
        if (anchor.Initialize(OnSeasonalAssetInstantiated))
        {
            _loadingSeasonalAnchors.Add(anchor);
        }
    }

    private void OnSeasonalAssetInstantiated(BaseAssetAnchor anchor)
    {
        anchor.OnAssetInstantiated -= OnSeasonalAssetInstantiated;
        if (Alive(anchor.AssetObject) && anchor.AssetObject.GetComponent<AssetVisual>() is { } visual)
        {
            var worldObjects = visual.GetAllAssetsOfBaseType<WorldObject>();
            m_WorldObjects.AddRange(worldObjects);
            (anchor is SeasonalAssetAnchor seasonal && _reloadableSeasonalAnchors.Contains(seasonal) ? _dynamicAssetAnchors : m_AssetAnchors).AddRange(visual.GetAllAssetsOfBaseType<AssetAnchor>());
            if (Loading.IsWatched)
            {
                InitializeInSteps(worldObjects, () => OnSeasonalAssetReady(anchor));
                return;
            }
            InitializeWorldObjects(worldObjects);
        }
        OnSeasonalAssetReady(anchor);
    }

    private void OnSeasonalAssetReady(BaseAssetAnchor anchor)
    {
        _loadingSeasonalAnchors.Remove(anchor);
        if (_loadingSeasonalAnchors.Count > 0)
        {
            return;
        }
        var wasReload = _isReload;
        if (!wasReload)
        {
            OnAreaLoaded(false);
        }
        AddAnchors(_dynamicAssetAnchors);
        if (_reloadOnLoadEnd)
        {
            _reloadOnLoadEnd = false;
            ReloadSeasonalAssets();
        }
        if (Alive(_seasonalProgressionService))
        {
            _seasonalProgressionService.OnCurrencyChanged += ReloadSeasonalAssets;
        }
        if (!wasReload)
        {
            SendAreaInitializedCallback();
        }
    }

    private void ReloadSeasonalAssets()
    {
        if (_reloadableSeasonalAnchors.Count == 0 || !Alive(_seasonalProgressionService))
        {
            return;
        }
        _seasonalProgressionService.OnCurrencyChanged -= ReloadSeasonalAssets;
        if (_loadingSeasonalAnchors.Count > 0)
        {
            _reloadOnLoadEnd = true;
            return;
        }
        _isReload = true;
        UnloadDynamicAssetAnchors();
        foreach (var anchor in _reloadableSeasonalAnchors.Where(static known => Alive(known)))
        {
            if (Alive(anchor.AssetObject) && anchor.AssetObject.GetComponent<AssetVisual>() is { } visual)
            {
                var worldObjects = visual.GetAllAssetsOfBaseType<WorldObject>();
                DisposeAll(worldObjects);
                m_WorldObjects.RemoveAll(worldObjects.Contains);
            }
            anchor.Dispose();
        }
        if (!_seasonalProgressionService.IsTreatVisualInvalid)
        {
            _reloadableSeasonalAnchors.ForEach(InstantiateSeasonalAnchor);
        }
    }

    private void OnFtuxEvent(FtuxGameEvent happened)
    {
        if (happened is { FtuxType: eFtuxType.HARBOR_VALE, EventType: FtuxGameEvent.eEventType.FTUX_COMPLETED })
        {
            ReloadSeasonalAssets();
        }
    }

    private void SendAreaInitializedCallback()
    {
        if (!_delayLowEndLoadedCallback)
        {
            OnAreaInitialized();
            return;
        }
        _lowEndDelayTimer.OnDone = OnAreaInitialized;
        _lowEndDelayTimer.Start();
    }

    private void OnAreaInitialized()
    {
        (_delayLowEndLoadedCallback, _lowEndDelayTimer.OnDone) = (false, null);
        var initialized = _onAreaInitialized;
        _onAreaInitialized = null;
        initialized?.Invoke();
    }

    private void UnloadDynamicAssetAnchors()
    {
        RemoveAnchors(_dynamicAssetAnchors);
        _dynamicAssetAnchors.Clear();
    }

    private static void AddAnchors(List<AssetAnchor> anchors)
    {
        if (anchors.Count > 0)
        {
            Locator.Get<SandboxAreaService>()?.AddAssetAnchors(anchors);
        }
    }

    private static void RemoveAnchors(List<AssetAnchor> anchors)
    {
        if (anchors.Count > 0)
        {
            Locator.Get<SandboxAreaService>()?.RemoveAssetAnchors(anchors);
        }
    }

    private static void DisposeAll<T>(List<T> things) where T : SceneComponent, IDisposable
    {
        foreach (var thing in things.Where(static known => Alive(known)).ToArray())
        {
            Guard.Run(thing, static gone => gone.Dispose());
        }
    }
}
