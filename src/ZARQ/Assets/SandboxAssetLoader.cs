using System;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Assets;

/// <summary>Loads the assets for the anchors of the town. Each asset is loaded once, and its copies are used again by other anchors.</summary>
public sealed class SandboxAssetLoader : IDisposable
{
    /// <summary>From the last copy that came back until the asset goes, while anchors may still want it.</summary>
    private const float UnloadDelay = 10;

    private const string ErrorFormat = "<color=red>{0}</color>";

    // The anchors of each added list stay together.
    private readonly List<AssetAnchor> _assetAnchors = [];

    // The anchors that need updates.
    private readonly List<AssetAnchor> _waiting = [];
    private readonly List<HandleReference> _assetHandleReferences = [];
    private Transform _poolParent;

    /// <summary>The game ends, and anchors go in any order.</summary>
    public bool IsApplicationQuitting { get; set; }

    public void AddAssetAnchors(List<AssetAnchor> assetAnchors, Transform poolParent)
    {
        if (!Alive(_poolParent))
        {
            _poolParent = new SceneObject("PoolParent").Transform;
            _poolParent.SetParent(poolParent, keepWorldPose: false);
        }
        if (assetAnchors.Count > 0 && _assetAnchors.Contains(assetAnchors[0]))
        {
            EngineLog.Error($"[SandboxAssetLoader] Trying to add an asset that is already contained in m_AssetAnchors, name: {assetAnchors[0].SceneObject.Name}, root transform: {RootOf(assetAnchors[0])}");
            return;
        }
        _assetAnchors.AddRange(assetAnchors);
        foreach (var anchor in assetAnchors.ToArray())
        {
            if (Alive(anchor))
            {
                Guard.Run(anchor, this, static (added, loader) => added.Initialize(loader.GetHandleReference));
                anchor.TurnWanted = _waiting.Add;
                if (anchor.WantsTurn)
                {
                    _waiting.Add(anchor);
                }
            }
        }
    }

    /// <summary>Takes the same list that was added.</summary>
    public void RemoveAssetAnchors(List<AssetAnchor> assetAnchors)
    {
        if (assetAnchors.Count == 0)
        {
            return;
        }
        foreach (var anchor in assetAnchors.ToArray())
        {
            if (Alive(anchor))
            {
                Guard.Run(anchor, static removed => removed.Dispose());
                anchor.TurnWanted = null;
            }
        }
        _waiting.RemoveAll(assetAnchors.Contains);
        var first = _assetAnchors.IndexOf(assetAnchors[0]);
        if (first >= 0 && first + assetAnchors.Count <= _assetAnchors.Count && _assetAnchors[first + assetAnchors.Count - 1] == assetAnchors[^1])
        {
            _assetAnchors.RemoveRange(first, assetAnchors.Count);
            return;
        }
        if (!IsApplicationQuitting)
        {
            var strange = assetAnchors.FindIndex(anchor => !_assetAnchors.Contains(anchor));
            EngineLog.Error(strange < 0 ? "[SandboxAssetLoader] The asset anchors to remove are not those that were added together"
                : assetAnchors[strange] is var missing && Alive(missing)
                    ? $"[SandboxAssetLoader] Could not find asset anchor to remove, index: {strange}, name: {missing.SceneObject.Name}, root transform: {RootOf(missing)}"
                    : $"[SandboxAssetLoader] Null asset anchor to remove, index: {strange}");
        }
        _assetAnchors.RemoveAll(assetAnchors.Contains);
    }

    public void UpdateLoader(float deltaTime)
    {
        // An anchor's turn may bring others, or take some away.
        for (var i = 0; i < _waiting.Count; i++)
        {
            if (Alive(_waiting[i]) && _waiting[i].WantsTurn)
            {
                Guard.Run(_waiting[i], deltaTime, static (anchor, seconds) => anchor.UpdateAsset(seconds));
            }
        }
        _waiting.RemoveAll(static anchor => !Alive(anchor) || !anchor.WantsTurn);
        for (var i = _assetHandleReferences.Count - 1; i >= 0; i--)
        {
            _assetHandleReferences[i].UpdateHandleReference(deltaTime);
            if (_assetHandleReferences[i].IsUnloaded())
            {
                _assetHandleReferences.RemoveAt(i);
            }
        }
    }

    public void OnCameraSwitch(Camera camera)
    {
        foreach (var anchor in _assetAnchors)
        {
            IfAlive(anchor)?.UpdateCamera(camera);
        }
    }

    public void Dispose()
    {
        foreach (var anchor in _assetAnchors.ToArray())
        {
            // An anchor that goes in the same frame may not have come to its end yet, and still has its copy.
            Guard.Run(anchor, static gone => gone.Dispose());
        }
        _assetAnchors.Clear();
        _waiting.Clear();
        _assetHandleReferences.ForEach(static reference => reference.Dispose());
        _assetHandleReferences.Clear();
    }

    private HandleReference GetHandleReference(AssetReference assetReference, bool isPooled)
    {
        var found = _assetHandleReferences.Find(known => known.AssetReference.Guid == assetReference.Guid);
        if (found is null)
        {
            _assetHandleReferences.Add(found = new HandleReference(assetReference, _poolParent));
        }
        found.IncreaseAnchorCount(isPooled);
        return found;
    }

    private static string RootOf(AssetAnchor anchor) => anchor.Transform.Root.SceneObject.Name;

    /// <summary>One asset, with the anchors that show it and the copies that are free.</summary>
    public sealed class HandleReference : IDisposable
    {
        private readonly AssetReference _assetReference;
        private readonly Transform _poolParent;
        private readonly Queue<SceneObject> _pool = new();
        private readonly ManualUpdateTimer _unloadTimer = new(UnloadDelay);

        // Anchors that have a copy or wait for one.
        private int _refCount;
        private int _anchorCount;
        private int _pooledAnchorCount;

        public HandleReference(AssetReference assetReference, Transform poolParent)
        {
            // Its own load: others may refer to the same asset and let go of it.
            _assetReference = new AssetReference { Key = assetReference.Key };
            _poolParent = poolParent;
            _unloadTimer.OnDone = DoUnload;
        }

        public AssetReference AssetReference => _assetReference;

        private AssetHandle<SceneObject> Handle => _assetReference.Handle is AssetHandle<SceneObject> { IsValid: true } handle ? handle : null;

        public void IncreaseAnchorCount(bool isPooled)
        {
            _anchorCount++;
            if (isPooled)
            {
                _pooledAnchorCount++;
                _unloadTimer.Stop();
            }
        }

        public void DecreaseAnchorCount(bool isPooled, bool decreaseRefCount, Action<AssetHandle<SceneObject>> onCompleted)
        {
            _anchorCount--;
            _pooledAnchorCount -= isPooled ? 1 : 0;
            Release(decreaseRefCount, onCompleted);
        }

        /// <summary>A copy that waits, or null: then the callback brings the asset, perhaps before this returns.</summary>
        [AliveOrNull]
        public SceneObject GetAsset(Action<AssetHandle<SceneObject>> onCompleted, bool increaseRefCount)
        {
            _unloadTimer.Stop();
            _refCount += increaseRefCount ? 1 : 0;
            while (_pool.TryDequeue(out var pooled))
            {
                if (Alive(pooled))
                {
                    return pooled;
                }
            }
            if (Handle is { Status: AssetStatus.Succeeded } loaded)
            {
                onCompleted(loaded);
                return null;
            }
            var handle = Handle ?? _assetReference.LoadAsync<SceneObject>();
            handle.Completed -= onCompleted;
            handle.Completed += onCompleted;
            return null;
        }

        /// <summary>Gives a copy back, or stops waiting for one.</summary>
        public void ReturnAsset(SceneObject asset, bool decreaseRefCount, Action<AssetHandle<SceneObject>> onCompleted)
        {
            if (Alive(asset))
            {
                asset.SetActive(false);
                asset.Transform.SetParent(_poolParent, keepWorldPose: false);
                _pool.Enqueue(asset);
            }
            Release(decreaseRefCount, onCompleted);
        }

        public void UpdateHandleReference(float deltaTime) => _unloadTimer.UpdateTimer(deltaTime);

        public bool IsUnloaded() => _refCount <= 0 && Handle is null && _anchorCount < 1;

        public void Dispose()
        {
            if (_refCount > 0)
            {
                EngineLog.Error($"{_assetReference.Guid} still has {_refCount} ref count");
            }
            DoUnload();
        }

        public override string ToString()
        {
            var text = $"GUID:{_assetReference.Guid}  RefCount:{_refCount}  HandleIsValid:{Handle is not null}  AnchorCount:{_anchorCount}  PooledAnchorCount:{_pooledAnchorCount}  NumPooledObjects:{_pool.Count}";
            var isOdd = _anchorCount < _pooledAnchorCount || (Handle is null ? _refCount > 0 : _refCount < 1 && _pooledAnchorCount < 1 && !_unloadTimer.IsStarted);
            return isOdd ? string.Format(ErrorFormat, text) : text;
        }

        private void Release(bool decreaseRefCount, Action<AssetHandle<SceneObject>> onCompleted)
        {
            _refCount -= decreaseRefCount ? 1 : 0;
            Handle?.Completed -= onCompleted;
            if (_refCount > 0 || _pooledAnchorCount > 0)
            {
                return;
            }
            if (_anchorCount < 1)
            {
                DoUnload();
            }
            else
            {
                _unloadTimer.Start();
            }
        }

        private void DoUnload()
        {
            foreach (var pooled in _pool)
            {
                Destroy(pooled);
            }
            _pool.Clear();
            _assetReference.Release();
            _refCount = 0;
            _unloadTimer.Stop();
        }
    }
}
