using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Assets;

/// <summary>Tells the one who lays out an endless track where its newest piece ends.</summary>
public sealed class SpawnObjectAssetAction : AssetAction
{
    public override void TriggerAction(BaseAssetAnchor anchor)
    {
    }
}
