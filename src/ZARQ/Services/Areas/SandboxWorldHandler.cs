using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.GameScene;
using ZARQ.Worlds;

namespace ZARQ.Services;

/// <summary>Loads the parts that all areas of a world share, and changes them when the pup comes to another world.</summary>
public sealed class SandboxWorldHandler : SceneComponent, IDisposable
{
    /// <summary>The shared parts of one world or of several similar ones.</summary>
    [Serializable]
    public sealed class WorldSetupAssetAnchor
    {
        public string m_WorldType = World.NONE.Value;
        public List<string> _otherWorlds = [];
        public GenericAssetAnchor m_AssetAnchor;

        public GenericAssetAnchor AssetAnchor => m_AssetAnchor;

        public bool HasWorld(string world) => world == m_WorldType || _otherWorlds.Contains(world);

        [AliveOrNull]
        public SandboxWorldSetup GetLoadedSetup() => m_AssetAnchor.LoadedAssetVisual is { } visual && Alive(visual) ? visual.GetFirstAssetOfBaseType<SandboxWorldSetup>() : null;
    }

    [Authored]
    private List<WorldSetupAssetAnchor> m_WorldSetupAssetAnchors = [];

    [Authored]
    private List<Location> m_LocationWithoutWorldSetup = [];

    private World m_CurrentLoadedWorldType = World.NONE;
    private Action m_OnWorldSetupLoaded;

    public event Action OnWorldSetupLoaded { add => Handlers.AddOnce(ref m_OnWorldSetupLoaded, value); remove => m_OnWorldSetupLoaded -= value; }

    public void Initialize()
    {
        foreach (var entry in m_WorldSetupAssetAnchors)
        {
            entry.AssetAnchor.Initialize();
            entry.AssetAnchor.OnAssetInstantiated += OnAssetInstantiated;
        }
    }

    public World GetWorldType(Location location) => m_LocationWithoutWorldSetup.Contains(location) ? World.NONE : GameConstants.GetWorld(location);

    public WorldSetupAssetAnchor GetWorldSetupAssetAnchor(World world) => m_WorldSetupAssetAnchors.Find(entry => entry.HasWorld(world));

    public WorldSetupAssetAnchor GetWorldSetupAssetAnchor(GenericAssetAnchor anchor) => m_WorldSetupAssetAnchors.Find(entry => entry.AssetAnchor == anchor);

    [AliveOrNull]
    public GenericAssetAnchor GetWorldSetupAnchor(Location location) => GetWorldSetupAssetAnchor(GetWorldType(location))?.AssetAnchor;

    public bool HasFinishedLoading() => GetWorldSetupAssetAnchor(m_CurrentLoadedWorldType)?.AssetAnchor.HasLoaded ?? true;

    public void ProcessCurrentLocation(Location location)
    {
        var world = GetWorldType(location);
        if (world == m_CurrentLoadedWorldType)
        {
            return;
        }
        var old = GetWorldSetupAssetAnchor(m_CurrentLoadedWorldType);
        m_CurrentLoadedWorldType = world;
        if (old?.HasWorld(world) == true)
        {
            return;
        }
        if (old is not null)
        {
            if (FindAnchors(old) is { Count: > 0 } anchors)
            {
                Locator.Get<SandboxAreaService>()?.RemoveAssetAnchors(anchors);
            }
            old.AssetAnchor.DoUnload();
        }
        if (GetWorldSetupAssetAnchor(world) is { AssetAnchor: { HasLoaded: false, IsLoading: false } coming })
        {
            coming.DoLoad();
        }
    }

    /// <summary>Closes or opens the ways to places that aren't out yet.</summary>
    public void SetLockUnReleasedAreas() => IfAlive(GetWorldSetupAssetAnchor(m_CurrentLoadedWorldType)?.GetLoadedSetup())?.SetLockUnReleasedAreas();

    public void Dispose()
    {
        m_WorldSetupAssetAnchors.ForEach(static entry => entry.AssetAnchor.Dispose());
        (m_CurrentLoadedWorldType, m_OnWorldSetupLoaded) = (World.NONE, null);
    }

    private void OnAssetInstantiated(BaseAssetAnchor anchor)
    {
        // An anchor that comes after its world was left must change nothing.
        if (anchor is not GenericAssetAnchor generic || GetWorldSetupAssetAnchor(generic) is not { } entry || !entry.HasWorld(m_CurrentLoadedWorldType))
        {
            return;
        }
        if (entry.GetLoadedSetup() is { } setup)
        {
            setup.Initialize();
            setup.SetLockUnReleasedAreas();
        }
        if (FindAnchors(entry) is { Count: > 0 } anchors)
        {
            Locator.Get<SandboxAreaService>()?.AddAssetAnchors(anchors);
        }
        Guard.Raise(m_OnWorldSetupLoaded);
    }

    private static List<AssetAnchor> FindAnchors(WorldSetupAssetAnchor entry)
        => Alive(entry.AssetAnchor.LoadedAssetVisual) ? entry.AssetAnchor.LoadedAssetVisual.GetAllAssetsOfBaseType<AssetAnchor>() : [];
}
