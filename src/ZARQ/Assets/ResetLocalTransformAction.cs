using Engine.Numbers;

namespace ZARQ.Assets;

/// <summary>Puts the copy exactly where the anchor is.</summary>
public sealed class ResetLocalTransformAction : AssetAction
{
    public override void TriggerAction(BaseAssetAnchor anchor)
    {
        if (Alive(anchor) && Alive(anchor.AssetObject))
        {
            var placed = anchor.AssetObject.Transform;
            (placed.LocalPosition, placed.LocalRotation, placed.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        }
    }
}
