using Engine.Objects;
using ZARQ.Assets;

namespace ZARQ.WorldObjects;

/// <summary>A loaded model flashes along with the object it belongs to.</summary>
public class TouchableBehaviourAssetAction : AssetAction
{
    [Authored]
    protected WorldObjectTouchableBehavior _touchableBehavior;

    public override void TriggerAction(BaseAssetAnchor anchor)
    {
        if (IfAlive(anchor.AssetObject)?.GetComponent<AssetVisual>() is { } visual)
        {
            IfAlive(_touchableBehavior)?.OnAssetInitialized(visual);
        }
    }

    public override void CleanAction(BaseAssetAnchor anchor)
    {
        base.CleanAction(anchor);
        if (IfAlive(anchor.AssetObject)?.GetComponent<AssetVisual>() is { } visual)
        {
            IfAlive(_touchableBehavior)?.OnAssetPreRelease(visual);
        }
    }
}
