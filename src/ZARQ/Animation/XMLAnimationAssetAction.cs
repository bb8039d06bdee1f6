using ZARQ.Assets;

namespace ZARQ.Animation;

/// <summary>The same for a behaviour that plays clips by their names.</summary>
public sealed class XMLAnimationAssetAction : AssetAction
{
    public override void TriggerAction(BaseAssetAnchor anchor)
    {
    }
}
