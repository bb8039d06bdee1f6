using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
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

    private const int LoadPriority = 100;

    // Asking for a broken scene in every frame would only fill the log.
    private const double SecondsToNextTry = 10;

    [Authored]
    private Location m_LocationID;

    /// <summary>In the order in which one may come into them.</summary>
    [Authored]
    private List<Location> m_ConnectedLocations = [];

    [Authored]
    private AssetReference _sceneAssetReference = new();

    [Authored]
    private PolygonCollider m_ActualSizeCollider;

    [Authored]
    private PolygonCollider m_StartLoadingCollider;

    [Authored]
    private PolygonCollider m_KeepInMemoryCollider;

    [Authored]
    private List<AmbuloZoneData> m_AmbuloZoneDatas = [];

    private AssetHandle<Scene> _scene;
    private double _nextTry;
    private bool _delayOnLoadedForLowEnd;
    private bool _isLoading;
    private bool _isUnloading;
    private SandboxAreaHandler _leaving;
    private Action<SandboxAreaBounds> _sceneLoadedAction;
    private Action<SandboxAreaBounds> _sceneUnloadedAction;

    public Location LocationID
    {
        get => m_LocationID;
        set => m_LocationID = value;
    }

    /// <summary>The area's scene.</summary>
    public string SceneKey => _sceneAssetReference.Key;

    public List<Location> ConnectedLocations => m_ConnectedLocations;

    /// <summary>The pup is in the area while it is inside this collider.</summary>
    public PolygonCollider ActualSizeCollider => m_ActualSizeCollider;

    /// <summary>From here on the area is loaded.</summary>
    public PolygonCollider StartLoadingCollider => m_StartLoadingCollider;

    /// <summary>Outside of this it goes.</summary>
    public PolygonCollider KeepInMemoryCollider => m_KeepInMemoryCollider;

    /// <summary>The parts of the area where pups walk.</summary>
    public List<AmbuloZoneData> AmbuloZoneDatas => m_AmbuloZoneDatas;

    /// <summary>There from the moment its scene has come, while the area is still being brought up.</summary>
    [AliveOrNull]
    public SandboxAreaHandler AreaHandler { get => IfAlive(field); private set; }

    /// <summary>Loading the scene failed a moment ago.</summary>
    public bool IsBroken => Clock.RealTime < _nextTry;

    public bool IsLoaded => Alive(AreaHandler) && !_isLoading && !_isUnloading;

    /// <summary>False while it is still coming or going. The callback comes too when the scene can't be loaded; then there is no handler.</summary>
    public bool TryLoadScene(Action<SandboxAreaBounds> onSceneLoaded, bool delayOnLoadedForLowEnd)
    {
        if (_isLoading || _isUnloading || Clock.RealTime < _nextTry)
        {
            return false;
        }
        (_isLoading, _sceneLoadedAction, _delayOnLoadedForLowEnd) = (true, onSceneLoaded, delayOnLoadedForLowEnd);
        if (_scene is { IsValid: true, Status: AssetStatus.Succeeded, Result.IsLoaded: true })
        {
            OnSceneLoaded(_scene);
            return true;
        }
        if (_scene is not { IsValid: true, IsDone: false })
        {
            _scene = Scenes.AddLarge(SceneKey, LoadPriority);
        }
        _scene.Completed -= OnSceneLoaded;
        _scene.Completed += OnSceneLoaded;
        return true;
    }

    /// <summary>The content of the area has changed: the next call of <see cref="TryLoadScene"/> tries at once, even after a failure.</summary>
    public void TryAgainNow() => _nextTry = 0;

    /// <summary>
    /// False while it is still coming or going. The area is taken down at once, or in steps while somebody plays; its scene goes in a
    /// later frame.
    /// </summary>
    public bool TryUnloadScene(Action<SandboxAreaHandler> onTakenDown, Action<SandboxAreaBounds> onSceneUnloaded)
    {
        if (_isLoading || _isUnloading)
        {
            return false;
        }
        (_isUnloading, _sceneUnloadedAction) = (true, onSceneUnloaded);
        var area = _leaving = AreaHandler;
        AreaHandler = null;
        if (!Alive(area))
        {
            UnloadScene();
            return true;
        }
        area.TakeDown(() =>
        {
            // Otherwise the whole town was taken down meanwhile, and this area with it.
            if (_leaving == area)
            {
                _leaving = null;
                if (Alive(area))
                {
                    onTakenDown(area);
                }
                UnloadScene();
            }
        });
        return true;
    }

    /// <summary>Makes the three outlines from one.</summary>
    public void AutoSetAreaBounds(PolygonCollider outline, Vector2 positionOffset, float sizeScaleValue)
    {
        void Set(PolygonCollider collider, float ratio)
            => collider.Paths = [.. outline.Paths.Select(path => path.Select(point => ModifyPoint(point * sizeScaleValue, ratio, positionOffset)).ToList())];
        Set(m_ActualSizeCollider, ActualColliderScaleRatio);
        Set(m_KeepInMemoryCollider, KeepInMemoryScaleRatio);
        Set(m_StartLoadingCollider, StartLoadingScaleRatio);
    }

    public static Vector2 ModifyPoint(Vector2 point, float ratio, Vector2 offset) => point * ratio + offset;

    public void Dispose()
    {
        IfAlive(_leaving)?.Dispose();
        if (_scene is { IsValid: true, Result: { IsLoaded: true } scene } loaded)
        {
            // Each in a frame of its own, while the loading screen moves.
            foreach (var root in scene.Roots)
            {
                root.SetActive(false);
            }
            Scenes.UnloadAsync(scene).Completed += _ => loaded.Release();
        }
        else
        {
            // Also releases a scene that is still loading.
            _scene?.Release();
        }
        (_scene, AreaHandler, _leaving) = (null, null, null);
        (_sceneLoadedAction, _sceneUnloadedAction) = (null, null);
        (_isLoading, _isUnloading) = (false, false);
    }

    /// <summary>Removes the things of the area one after the other; <see cref="Dispose"/> would remove them all at once.</summary>
    internal IEnumerable<SceneObject> DisposeInSteps()
    {
        foreach (var worldObject in IfAlive(AreaHandler)?.WorldObjects.ToArray() ?? [])
        {
            if (Alive(worldObject))
            {
                worldObject.Dispose();
                yield return worldObject.SceneObject;
            }
        }
        if (_scene is { IsValid: true, Result: { IsLoaded: true } scene })
        {
            foreach (var root in scene.Roots.ToArray())
            {
                if (Alive(root))
                {
                    root.SetActive(false);
                    yield return root;
                }
            }
        }
    }

    private void OnSceneLoaded(AssetHandle<Scene> loaded)
    {
        loaded.Completed -= OnSceneLoaded;
        AreaHandler = loaded.Result?.Roots is [var first, ..] ? first.GetComponent<SandboxAreaHandler>() : null;
        if (!Alive(AreaHandler))
        {
            EngineLog.Error($"The area {m_LocationID} can't be loaded: {loaded.Error ?? "the first object of its scene has no SandboxAreaHandler"}", this);
            loaded.Release();
            _nextTry = Clock.RealTime + SecondsToNextTry;
            OnSecondaryAssetsLoaded();
        }
        else if (AreaHandler.OnSceneLoaded(OnSecondaryAssetsLoaded, _delayOnLoadedForLowEnd))
        {
            OnSecondaryAssetsLoaded();
        }
    }

    private void OnSecondaryAssetsLoaded()
    {
        _isLoading = false;
        var loaded = _sceneLoadedAction;
        _sceneLoadedAction = null;
        loaded?.Invoke(this);
    }

    private void UnloadScene()
    {
        if (_scene is { IsValid: true, Result: { IsLoaded: true } scene })
        {
            Scenes.UnloadAsync(scene).Completed += OnSceneUnloaded;
        }
        else
        {
            OnSceneUnloaded(null);
        }
    }

    private void OnSceneUnloaded(AssetHandle<Scene> unloaded)
    {
        _scene?.Release();
        (_scene, _isUnloading) = (null, false);
        var action = _sceneUnloadedAction;
        _sceneUnloadedAction = null;
        action?.Invoke(this);
    }
}
