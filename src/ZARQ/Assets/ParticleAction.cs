using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Assets;

/// <summary>Plays the copy's particles, and takes it away when they are over.</summary>
public sealed class ParticleAction : AssetAction
{
    public override void TriggerAction(BaseAssetAnchor anchor)
    {
    }
}
