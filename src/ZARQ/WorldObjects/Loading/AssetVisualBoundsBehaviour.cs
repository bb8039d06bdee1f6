using Engine.Objects;
using ZARQ.Assets;

namespace ZARQ.WorldObjects;

/// <summary>Measures how large a loaded model is.</summary>
public class AssetVisualBoundsBehaviour : WorldObjectBehavior
{
    [Authored]
    protected AssetVisual _assetVisual;

    public AssetVisual AssetVisual
    {
        set => _assetVisual = value;
    }
}
