using Engine.Objects;
using ZARQ.Assets;
using ZARQ.Utilities;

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

    private WorldObject m_PropWO;

    public override void TriggerAction(BaseAssetAnchor anchor)
    {
        if (!m_SpawnCollectible || IfAlive(anchor.AssetObject)?.GetComponent<WorldObject>() is not { } prop)
        {
            return;
        }
        m_PropWO = prop;
        var places = prop.AssetVisual?.GetAllAssetsOfType<LocalAssetAnchor>() ?? [];
        var loaders = prop.AssetVisual?.GetAllAssetsOfType<LocalAssetBehaviour>() ?? [];
        if (places.Count == 0 || loaders.Count == 0)
        {
            return;
        }
        var place = places.GetRandomValue(null);
        loaders.ForEach(loader => loader.Anchors = [place]);
        prop.Initialize();
    }

    public override void UpdateAction(BaseAssetAnchor anchor, float deltaTime)
    {
        base.UpdateAction(anchor, deltaTime);
        if (Alive(m_PropWO))
        {
            m_PropWO.ForceEndCurrentState();
            m_PropWO = null;
        }
    }

    public override void CleanAction(BaseAssetAnchor anchor)
    {
        base.CleanAction(anchor);
        (m_PropWO, m_SpawnCollectible) = (null, false);
    }
}
