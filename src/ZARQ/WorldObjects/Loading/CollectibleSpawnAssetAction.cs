using Engine.Objects;
using ZARQ.Assets;

namespace ZARQ.WorldObjects;

/// <summary>Hides something to find behind a loaded thing.</summary>
public class CollectibleSpawnAssetAction : AssetAction
{
    [Authored]
    protected bool m_SpawnCollectible;

    public bool SpawnCollectible
    {
        set => m_SpawnCollectible = value;
    }

    public override void TriggerAction(BaseAssetAnchor anchor)
    {
    }
}
