using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Assets;

/// <summary>Loads what the anchors of the town show: each asset once, however many show it, and copies go from one to the next.</summary>
public sealed class SandboxAssetLoader : IDisposable
{
    /// <summary>Who shows one asset, and what waits to be shown again.</summary>
    public sealed class HandleReference;

    /// <summary>The game ends, and anchors go in any order.</summary>
    public bool IsApplicationQuitting { get; set; }

    public void AddAssetAnchors(List<AssetAnchor> assetAnchors, Transform poolParent)
    {
    }

    /// <summary>Takes the same list that was added.</summary>
    public void RemoveAssetAnchors(List<AssetAnchor> assetAnchors)
    {
    }

    public void UpdateLoader(float deltaTime)
    {
    }

    public void OnCameraSwitch(Camera camera)
    {
    }

    public void Dispose()
    {
    }
}
