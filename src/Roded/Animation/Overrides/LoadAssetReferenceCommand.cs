using System;
using Engine.Assets;
using Engine.Objects;
using Roded.Commands;

namespace Roded.Animation.Overrides;

/// <summary>Loads an asset, and lets go of it again.</summary>
public sealed class LoadAssetReferenceCommand<T> : ICommand, IAsyncCommand where T : DataAsset
{
    public LoadAssetReferenceCommand(AssetReference assetReference)
    {
        ArgumentNullException.ThrowIfNull(assetReference);
        AssetReference = assetReference;
    }

    public event Action<IAsyncCommand> Executed;
    public event Action<IAsyncCommand> Reverted;

    public AssetReference AssetReference { get; }

    public void Execute() => Executed?.Invoke(this);

    public void Revert() => Reverted?.Invoke(this);

    public void Dispose() => (Executed, Reverted) = (null, null);
}
