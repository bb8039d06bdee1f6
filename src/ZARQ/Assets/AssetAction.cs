using Engine.Objects;

namespace ZARQ.Assets;

/// <summary>Does one thing to what an anchor has placed, or is about to take away.</summary>
public abstract class AssetAction : SceneComponent
{
    public abstract void TriggerAction(BaseAssetAnchor anchor);

    /// <summary>In each frame.</summary>
    public virtual void UpdateAction(BaseAssetAnchor anchor, float deltaTime)
    {
    }

    public virtual void CleanAction(BaseAssetAnchor anchor)
    {
    }
}
