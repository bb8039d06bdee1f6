using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Assets;

/// <summary>Hands the copy's trail to what flies to a meter.</summary>
public sealed class CollectibleToMeterAssetAction : AssetAction
{
    public override void TriggerAction(BaseAssetAnchor anchor)
    {
    }
}
