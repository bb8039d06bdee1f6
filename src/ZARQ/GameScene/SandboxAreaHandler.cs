using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using ZARQ.Assets;
using ZARQ.EditorTools;
using ZARQ.Seasonal;
using ZARQ.Services;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.GameScene;

/// <summary>Stands at the top of an area's scene: brings the area to life when it has been loaded, and takes it down.</summary>
public class SandboxAreaHandler : SceneComponent, IValidator, IDisposable
{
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

    public virtual PathSurface NavigationSurface => m_NavigationSurface;

    public Location LocationID
    {
        get => m_SceneName;
        set => m_SceneName = value;
    }

    /// <summary>True when it is ready at once; else it is told later.</summary>
    public bool OnSceneLoaded(Action onAreaInitialized, bool delayOnLoadedCallbackForLowEnd) => true;

    public void OnAreaLoaded(bool sendCallback)
    {
    }

    public void TryEnableRadarPathObstacles(Vector3 position)
    {
    }

    public void DisableRadarPathObstacles()
    {
    }

    public virtual void Validate(bool isVerbose)
    {
    }

    public virtual object GetValue(string key) => null;

    public virtual void Dispose()
    {
    }
}
