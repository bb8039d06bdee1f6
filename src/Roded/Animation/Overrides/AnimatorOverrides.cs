using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Motion;
using Engine.Objects;
using Roded.Commands;

namespace Roded.Animation.Overrides;

/// <summary>Applies loaded assets to an animator, and takes them off again, the last one first. An asset stays loaded as long as it is applied.</summary>
public abstract class AnimatorOverrides<TAsset, TReference> : SceneComponent where TAsset : DataAsset where TReference : AssetReference
{
    [Authored]
    private protected Animator _animator;

    private readonly CommandInvoker _addressableCommands = new();
    private readonly CommandInvoker _bindingCommands = new();

    // The assets that are applied. One that is taken off before it was loaded never gets here.
    private readonly HashSet<IAsyncCommand> _bound = [];

    /// <summary>Takes effect when it is loaded.</summary>
    public void PushOverrides(TReference reference)
    {
        ArgumentNullException.ThrowIfNull(reference);
        var command = new LoadAssetReferenceCommand<TAsset>(reference);
        command.Executed += OnLoaded;
        command.Reverted += OnUnloaded;
        _addressableCommands.Execute(command);
    }

    /// <returns>The asset that was taken off, or null.</returns>
    public TReference PopOverrides() => (_addressableCommands.RevertPrevious() as LoadAssetReferenceCommand<TAsset>)?.AssetReference as TReference;

    public void Clear()
    {
        while (_addressableCommands.HasPrevious)
        {
            _addressableCommands.RevertPrevious();
        }
    }

    protected override void OnDestroyed() => _addressableCommands.Clear();

    private protected abstract ICommand Bind(TAsset asset);

    private void OnLoaded(IAsyncCommand command)
    {
        if (((LoadAssetReferenceCommand<TAsset>)command).Asset is { } asset)
        {
            _bindingCommands.Execute(Bind(asset));
            _bound.Add(command);
        }
    }

    private void OnUnloaded(IAsyncCommand command)
    {
        if (_bound.Remove(command))
        {
            _bindingCommands.RevertPrevious();
        }
    }
}
