namespace ZARQ.Assets;

/// <summary>Loads and places its asset when its owner says so.</summary>
public sealed class GenericAssetAnchor : BaseAssetAnchor
{
    public AssetVisual LoadedAssetVisual => null;

    /// <summary>A copy stands there.</summary>
    public bool HasLoaded => false;

    public bool IsLoading => false;

    public new void Initialize() => base.Initialize();
}
