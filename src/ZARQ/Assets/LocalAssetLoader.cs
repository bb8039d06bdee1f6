using System;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Engine.Objects;

namespace ZARQ.Assets;

/// <summary>Loads the assets that an object will place later, each asset once.</summary>
public sealed class LocalAssetLoader : IDisposable
{
    private readonly List<HandleReference> _handleReferences = [];
    private readonly List<LocalAssetAnchor> _allAnchors = [];
    private Action _allAssetsLoaded;

    /// <summary>Each time everything asked for is there; listeners remove themselves.</summary>
    public event Action OnAllAssetsLoaded { add => Handlers.AddOnce(ref _allAssetsLoaded, value); remove => _allAssetsLoaded -= value; }

    public void LoadAssetAnchors(LocalAssetAnchor[] anchors, Action onAllAssetsLoaded = null)
    {
        if (anchors is null)
        {
            return;
        }
        OnAllAssetsLoaded += onAllAssetsLoaded;
        foreach (var anchor in anchors)
        {
            LoadAssetAnchor(anchor);
        }
        CheckAllAssetsLoaded();
    }

    public void UnloadAllAssets()
    {
        ReleaseHandles();
        foreach (var anchor in _allAnchors)
        {
            IfAlive(anchor)?.Forget();
        }
        _allAnchors.Clear();
    }

    public void UpdateLoader(float deltaTime)
    {
        for (var i = 0; i < _allAnchors.Count; i++)
        {
            IfAlive(_allAnchors[i])?.UpdateAnchor(deltaTime);
        }
    }

    public void Dispose()
    {
        ReleaseHandles();
        foreach (var anchor in _allAnchors)
        {
            IfAlive(anchor)?.Dispose();
        }
        _allAnchors.Clear();
        _allAssetsLoaded = null;
    }

    private void LoadAssetAnchor(LocalAssetAnchor anchor)
    {
        if (!Alive(anchor))
        {
            EngineLog.Error("Null LocalAssetAnchor");
            return;
        }
        if (_allAnchors.Contains(anchor))
        {
            return;
        }
        _allAnchors.Add(anchor);
        anchor.DoBaseInitialize();
        if (anchor.AssetReference is not { } asset)
        {
            return;
        }
        var found = _handleReferences.Find(known => known.AssetReference.Guid == asset.Guid);
        if (found is null)
        {
            _handleReferences.Add(found = new HandleReference(asset.Key));
            found.Load(OnHandleLoaded);
        }
        found.AddAnchor(anchor);
    }

    private void OnHandleLoaded(AssetHandle<SceneObject> handle) => CheckAllAssetsLoaded();

    private void CheckAllAssetsLoaded()
    {
        if (_handleReferences.TrueForAll(static reference => reference.IsLoaded))
        {
            Guard.Raise(_allAssetsLoaded);
        }
    }

    private void ReleaseHandles()
    {
        _handleReferences.ForEach(static reference => reference.ReleaseHandle());
        _handleReferences.Clear();
    }

    /// <summary>One asset, with the anchors that use it.</summary>
    private sealed class HandleReference(string key)
    {
        private readonly HashSet<LocalAssetAnchor> _anchors = [];

        public AssetReference AssetReference { get; } = new() { Key = key };

        public bool IsLoaded => AssetReference.Handle is { IsValid: true, Status: AssetStatus.Succeeded };

        public void Load(Action<AssetHandle<SceneObject>> onLoaded) => AssetReference.LoadAsync<SceneObject>().Completed += onLoaded;

        public void AddAnchor(LocalAssetAnchor anchor)
        {
            if (_anchors.Add(anchor))
            {
                var shared = AssetReference;
                anchor.Initialize(ref shared);
            }
        }

        public void ReleaseHandle()
        {
            foreach (var anchor in _anchors)
            {
                IfAlive(anchor)?.DoUnload();
            }
            _anchors.Clear();
            AssetReference.Release();
        }
    }
}
