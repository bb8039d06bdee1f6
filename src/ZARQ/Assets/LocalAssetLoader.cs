using System;

namespace ZARQ.Assets;

/// <summary>Loads ahead what one object will place later, each asset once.</summary>
public sealed class LocalAssetLoader : IDisposable
{
    /// <summary>Each time everything asked for is there; listeners remove themselves.</summary>
    public event Action OnAllAssetsLoaded { add { } remove { } }

    public void LoadAssetAnchors(LocalAssetAnchor[] anchors, Action onAllAssetsLoaded = null)
    {
    }

    public void UnloadAllAssets()
    {
    }

    public void UpdateLoader(float deltaTime)
    {
    }

    public void Dispose()
    {
    }
}
