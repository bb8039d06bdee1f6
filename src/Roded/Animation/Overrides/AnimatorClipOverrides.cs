using Engine.Motion;
using Engine.Objects;
using Roded.Commands;

namespace Roded.Animation.Overrides;

/// <summary>Exchanges clips of an animator, layer upon layer.</summary>
public sealed class AnimatorClipOverrides : AnimatorOverrides<AnimatorClipOverridesAsset, AnimatorClipOverridesAssetReference>
{
    // A controller of this animator's own, so that others keep their clips.
    private AnimatorOverrideController _controller;

    /// <summary>The clips that the asset replaces, with those that are replaced already if the asset adds to them.</summary>
    public static AnimationClipBindingList CreateBindings(AnimatorOverrideController controller, AnimatorClipOverridesAsset asset)
    {
        ThrowIfMissing(controller);
        ThrowIfMissing(asset);
        var bindings = new AnimationClipBindingList();
        if (!Alive(asset.Controller))
        {
            return bindings;
        }
        asset.Controller.GetOverrides(bindings);
        if (asset.IsAdditive)
        {
            for (var i = 0; i < bindings.Count; i++)
            {
                bindings[i] = new(bindings[i].Key, Alive(bindings[i].Value) ? bindings[i].Value : controller.GetOverride(bindings[i].Key.Name));
            }
        }
        return bindings;
    }

    protected override void OnCreated()
    {
        if (Alive(_animator) && Alive(_animator.Controller))
        {
            _controller = DataAsset.Create<AnimatorOverrideController>();
            (_controller.AssetName, _controller.Base) = (_animator.Controller.AssetName, _animator.Controller);
            _animator.Controller = _controller;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(_controller);
    }

    private protected override ICommand Bind(AnimatorClipOverridesAsset asset) => new SetAnimationClipBindingsCommand(_controller, CreateBindings(_controller, asset));
}
