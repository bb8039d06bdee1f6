/*
 * Loads an asset by its reference and holds its handle until Revert or Dispose lets it go, after
 * which Execute loads it anew.
 */
using System;
using Engine.Assets;
using Engine.Objects;
using Roded.Commands;

namespace Roded.Animation.Overrides;

/// <summary>Loads an asset, which is there from <see cref="Executed"/> until it is taken back.</summary>
public sealed class LoadAssetReferenceCommand<T> : ICommand, IAsyncCommand where T : DataAsset
{
    private AssetHandle<T> _handle;

    public LoadAssetReferenceCommand(AssetReference assetReference)
    {
        ArgumentNullException.ThrowIfNull(assetReference);
        AssetReference = assetReference;
    }

    /// <summary>Also when there is no such asset.</summary>
    public event Action<IAsyncCommand> Executed;

    public event Action<IAsyncCommand> Reverted;

    public AssetReference AssetReference { get; }

    [AliveOrNull]
    public T Asset => IfAlive(_handle?.Result);

    public void Execute()
    {
        // Already loaded, so no completion will follow and Executed is raised at once.
        if (_handle is { IsValid: true, IsDone: true })
        {
            Guard.Raise(Executed, this);
            return;
        }
        _handle ??= Loading.LoadAsync<T>(AssetReference.Key);
        _handle.Completed += OnCompleted;
    }

    public void Revert()
    {
        // Released before Reverted is raised, so Asset is null by the time listeners hear of it.
        Release();
        Guard.Raise(Reverted, this);
    }

    public void Dispose()
    {
        (Executed, Reverted) = (null, null);
        // The events are emptied before this, so Dispose raises nothing, unlike Revert.
        Release();
    }

    private void OnCompleted(AssetHandle<T> handle) => Guard.Raise(Executed, this);

    private void Release()
    {
        _handle?.Release();
        _handle = null;
    }
}
