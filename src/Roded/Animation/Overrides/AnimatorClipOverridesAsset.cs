using Engine.Assets;
using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation.Overrides;

/// <summary>Clips that stand in for others while this is laid over an animator.</summary>
public sealed class AnimatorClipOverridesAsset : DataAsset
{
    [Authored]
    private AnimatorOverrideController _controller;

    [Authored]
    private bool _isAdditive;

    public AnimatorOverrideController Controller => _controller;

    /// <summary>Whether clips that this asset doesn't replace stay as earlier assets have set them.</summary>
    public bool IsAdditive => _isAdditive;
}

public sealed class AnimatorClipOverridesAssetReference : AssetReference
{
    public AnimatorClipOverridesAssetReference()
    {
    }

    public AnimatorClipOverridesAssetReference(string key) => Key = key;
}

public sealed class AnimatorControllerReference : AssetReference
{
    public AnimatorControllerReference()
    {
    }

    public AnimatorControllerReference(string key) => Key = key;
}
