using ZARQ.Assets;

namespace ZARQ.Animation;

/// <summary>Gives the animator of looks that came in to the thing they belong to, and takes it back before they go.</summary>
public sealed class AnimatorAssetAction : AssetAction
{
    public override void TriggerAction(BaseAssetAnchor anchor)
    {
    }
}
