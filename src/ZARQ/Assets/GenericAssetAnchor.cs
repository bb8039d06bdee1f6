using Engine.Assets;
using Engine.Objects;

namespace ZARQ.Assets;

/// <summary>Loads and places its asset when its owner says so.</summary>
public sealed class GenericAssetAnchor : BaseAssetAnchor
{
    [AliveOrNull]
    public AssetVisual LoadedAssetVisual { get => IfAlive(field); private set; }

    /// <summary>A copy stands there.</summary>
    public bool HasLoaded => AssetObject is not null;

    public bool IsLoading => !HasLoaded && _assetReference?.Handle is { IsValid: true };

    protected override bool IsLarge => true;

    public new void Initialize() => base.Initialize();

    protected override void ProcessAssetInstantiated()
    {
        base.ProcessAssetInstantiated();
        LoadedAssetVisual = AssetObject.GetComponent<AssetVisual>();
    }

    // Placing a large asset is much work, and gets a frame of its own.
    protected override void OnLargeCopied() => Loading.DoAlone(PlaceComing);

    // Removing a large asset also gets a frame of its own, before the next one is placed.
    protected override void Remove(SceneObject copy)
    {
        if (Loading.IsWatched && Alive(copy))
        {
            Loading.DoAlone(() => DestroyNow(IfAlive(copy)));
        }
        else
        {
            base.Remove(copy);
        }
    }

    protected override void ReleaseAsset()
    {
        base.ReleaseAsset();
        LoadedAssetVisual = null;
    }
}
