using Engine.Objects;

namespace ZARQ.Assets;

/// <summary>An action on an asset that an anchor has placed, or is about to remove.</summary>
public abstract class AssetAction : SceneComponent
{
    public abstract void TriggerAction(BaseAssetAnchor anchor);

    /// <summary>Called in each frame.</summary>
    public virtual void UpdateAction(BaseAssetAnchor anchor, float deltaTime)
    {
    }

    public virtual void CleanAction(BaseAssetAnchor anchor)
    {
    }
}
