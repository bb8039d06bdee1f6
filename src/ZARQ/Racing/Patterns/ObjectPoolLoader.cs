using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;

namespace ZARQ.PatternGeneration;

/// <summary>Has a pool for each template, and says when all of them are filled.</summary>
public class ObjectPoolLoader<T> : IDisposable where T : ObjectData, new()
{
    private readonly List<AssetHandle<SceneObject>> _currentlyLoadingHandles = [];

    private List<ObjectDataPool<T>> _list = [];
    private Action _onLoaded;
    private Transform _transform;
    private bool _isActiveOnInstantiate;

    public void Initialize(Transform transform, Action onLoaded, bool isActiveOnInstantiate)
        => (_transform, _onLoaded, _isActiveOnInstantiate) = (transform, onLoaded, isActiveOnInstantiate);

    /// <summary>Null when there is no such template, or it isn't there yet.</summary>
    public ObjectData GetAssetFromPool(AssetReference reference) => reference is { IsKeyValid: true } ? Find(reference)?.GetObjectData() : null;

    public void ReturnAssetToPool(ObjectData taken)
    {
        if (taken is T own)
        {
            Find(own.AssetReference)?.ReturnObjectToPool(own);
        }
    }

    public void ForgetDestroyed() => _list?.ForEach(static pool => pool.ForgetDestroyed());

    /// <summary>Away with all things; the templates stay.</summary>
    public void PrepareRestart()
    {
        _list.ForEach(static pool => pool.ClearObjects());
        _list.Clear();
    }

    public void Dispose()
    {
        (_transform, _onLoaded) = (null, null);
        foreach (var pool in _list ?? [])
        {
            pool.ClearObjects();
            pool.ClearHandle();
        }
        _list = null;
        GC.SuppressFinalize(this);
    }

    /// <param name="amount">The number of objects that are made at once.</param>
    protected void TryLoadAsset(AssetReference reference, int amount)
    {
        var pool = new ObjectDataPool<T> { Parent = _transform, AssetReference = reference, IsActiveOnInstantiate = _isActiveOnInstantiate, BaseAmount = amount };
        var handle = reference.LoadAsync<SceneObject>();
        _currentlyLoadingHandles.Add(handle);
        // The pool is filled before it counts as there.
        handle.Completed += pool.OnHandleComplete;
        handle.Completed += OnHandleComplete;
        _list.Add(pool);
    }

    private ObjectDataPool<T> Find(AssetReference reference) => _list?.Find(pool => pool.AssetReference.Key == reference.Key);

    private void OnHandleComplete(AssetHandle<SceneObject> handle)
    {
        handle.Completed -= OnHandleComplete;
        _currentlyLoadingHandles.Remove(handle);
        if (_currentlyLoadingHandles.Count == 0)
        {
            _onLoaded?.Invoke();
        }
    }
}
