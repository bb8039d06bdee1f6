using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.GameScene;
using ZARQ.Worlds;

namespace ZARQ.Services;

/// <summary>Loads what the areas of a world have in common, and changes it when the pup comes to another world.</summary>
public sealed class SandboxWorldHandler : SceneComponent, IDisposable
{
    /// <summary>What one world, or several alike, have in common.</summary>
    [Serializable]
    public sealed class WorldSetupAssetAnchor
    {
        public string m_WorldType = World.NONE.Value;
        public List<string> _otherWorlds = [];
        public GenericAssetAnchor m_AssetAnchor;

        public GenericAssetAnchor AssetAnchor => m_AssetAnchor;

        public bool HasWorld(string world) => world == m_WorldType || _otherWorlds.Contains(world);

        public SandboxWorldSetup GetLoadedSetup() => null;
    }

    [Authored]
    private List<WorldSetupAssetAnchor> m_WorldSetupAssetAnchors = [];

    [Authored]
    private List<Location> m_LocationWithoutWorldSetup = [];

    public event Action OnWorldSetupLoaded { add { } remove { } }

    public void Initialize()
    {
    }

    public World GetWorldType(Location location) => m_LocationWithoutWorldSetup.Contains(location) ? World.NONE : GameConstants.GetWorld(location);

    public WorldSetupAssetAnchor GetWorldSetupAssetAnchor(World world) => m_WorldSetupAssetAnchors.Find(entry => entry.HasWorld(world));

    public WorldSetupAssetAnchor GetWorldSetupAssetAnchor(GenericAssetAnchor anchor) => m_WorldSetupAssetAnchors.Find(entry => entry.AssetAnchor == anchor);

    public GenericAssetAnchor GetWorldSetupAnchor(Location location) => GetWorldSetupAssetAnchor(GetWorldType(location))?.AssetAnchor;

    public bool HasFinishedLoading() => true;

    public void ProcessCurrentLocation(Location location)
    {
    }

    /// <summary>Closes or opens the ways to places that aren't out yet.</summary>
    public void SetLockUnReleasedAreas()
    {
    }

    public void Dispose()
    {
    }
}
