/*
 * Hands out one living copy for each template, made when it is first asked for. Two dictionaries
 * hold the same pairs in opposite directions, so GetInstance finds the copy and GetAsset the
 * template without searching. The cache owns the copies and destroys them in Dispose, but leaves
 * the templates alone.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Collections;

/// <summary>Makes one copy of each template and knows which belongs to which.</summary>
public interface IInstanceCache<T> : IDisposable where T : EngineObject
{
    IReadOnlyCollection<T> Instances { get; }

    /// <summary>The template of a copy, or null.</summary>
    T GetAsset(T instance);

    T GetInstance(T asset);
}

/// <inheritdoc/>
public sealed class InstanceCache<T> : IInstanceCache<T> where T : EngineObject
{
    private readonly Dictionary<T, T> _assetsByInstance = [];
    private readonly Dictionary<T, T> _instancesByAsset = [];
    private bool _isDisposed;

    /// <summary>
    /// A live view of the dictionary's keys, so asking for a new copy while looping over it breaks
    /// the loop.
    /// </summary>
    public IReadOnlyCollection<T> Instances => _assetsByInstance.Keys;

    [AliveOrNull]
    public T GetAsset(T instance)
    {
        ThrowIfMissing(instance);
        // Null for a copy that this cache did not make, and also when the template itself is gone.
        return IfAlive(_assetsByInstance.GetValueOrDefault(instance));
    }

    public T GetInstance(T asset)
    {
        ThrowIfMissing(asset);
        if (_instancesByAsset.TryGetValue(asset, out var instance))
        {
            if (Alive(instance))
            {
                return instance;
            }
            // The copy was destroyed elsewhere. Its entry goes, or Instances would still list it
            // beside its replacement.
            _assetsByInstance.Remove(instance);
        }
        instance = Instantiate(asset);
        _instancesByAsset[asset] = instance;
        _assetsByInstance[instance] = asset;
        return instance;
    }

    /// <summary>Destroys the copies. A second time is an error.</summary>
    public void Dispose()
    {
        if (_isDisposed)
        {
            throw new ObjectDisposedException("InstanceCache");
        }
        _isDisposed = true;
        foreach (var instance in Instances)
        {
            Destroy(instance);
        }
        // Cleared only after the loop, which runs over this dictionary's own keys.
        _assetsByInstance.Clear();
        _instancesByAsset.Clear();
    }
}
