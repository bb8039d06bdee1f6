using System;
using Engine.Assets;
using Engine.Objects;

namespace Roded.Utilities;

/// <summary>A load that its owner can call off. Exactly one of the two events comes.</summary>
public sealed class CancelableAsyncOperationHandle<T> where T : class
{
    private readonly AssetHandle<T> _handle;

    private bool _isCancelled;

    public CancelableAsyncOperationHandle(AssetHandle<T> handle)
    {
        _handle = handle is { IsValid: true } ? handle : throw new ArgumentException("handle");
        _handle.Completed += OnCompleted;
    }

    public event Action<AssetHandle<T>> Cancelled;

    public event Action<AssetHandle<T>> Completed;

    /// <summary>Only the first call has an effect.</summary>
    /// <param name="isDestructive">Whether to destroy the result if it is there already, even if others use it.</param>
    public void Cancel(bool isDestructive)
    {
        if (_isCancelled)
        {
            return;
        }
        _isCancelled = true;
        if (isDestructive && _handle.Result is EngineObject result)
        {
            Life.Destroy(result);
        }
        _handle.Release();
        Guard.Raise(Cancelled, _handle);
    }

    private void OnCompleted(AssetHandle<T> handle)
    {
        if (!_isCancelled)
        {
            Guard.Raise(Completed, handle);
        }
    }
}
