using System;
using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Culling;

namespace ZARQ.Assets;

/// <summary>Shows its asset while one can see the place, and hands the copy on to others when one can't.</summary>
public sealed class AssetAnchor : BaseAssetAnchor
{
    [Authored]
    private CullingGroupHandler m_CullingGroup;

    [Authored]
    private AssetAction[] _instantiatedActions = [];

    [Authored]
    private AssetAction[] _releasedActions = [];

    /// <summary>Acts on a change of sight at once, not in its next turn.</summary>
    public static bool ProcessFlagsOnVisibilityChange { get; set; }

    /// <summary>It stays, seen or not.</summary>
    public bool StayLoaded { private get; set; }

    public CullingGroupHandler CullingGroupHandler => m_CullingGroup;

    public void Initialize(Func<AssetReference, bool, SandboxAssetLoader.HandleReference> getHandleReference)
    {
    }

    /// <summary>Its turn in each frame.</summary>
    public void UpdateAsset(float deltaTime)
    {
    }

    public void UpdateCamera(Camera camera)
    {
    }

    public void ManualSetVisible(bool isVisible)
    {
    }

    public void ManualSetCullingGroupHandler(CullingGroupHandler cullingGroup)
    {
    }
}
