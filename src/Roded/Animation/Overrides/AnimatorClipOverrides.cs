using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation.Overrides;

/// <summary>Lays exchanged clips over an animator, and takes them off again, the last one first.</summary>
public sealed class AnimatorClipOverrides : SceneComponent
{
    /// <summary>What the asset exchanges, filled up with what is exchanged already where it adds to that.</summary>
    public static AnimationClipBindingList CreateBindings(AnimatorOverrideController controller, AnimatorClipOverridesAsset asset) => [];

    /// <summary>Takes effect when it is loaded.</summary>
    public void PushOverrides(AnimatorClipOverridesAssetReference reference)
    {
    }

    /// <returns>What was taken off, or null.</returns>
    public AnimatorClipOverridesAssetReference PopOverrides() => null;

    public void Clear()
    {
    }
}
