using System;
using Engine.Objects;
using ZARQ.Assets;

namespace ZARQ.Seasonal;

/// <summary>Shows its asset only in its season.</summary>
public sealed class SeasonalAssetAnchor : BaseAssetAnchor
{
    /// <summary>It holds the treats of the season, and changes with them.</summary>
    [Authored]
    private bool m_IsTreatAnchor;

    public bool IsTreatsAnchor => m_IsTreatAnchor;

    /// <summary>Whether it is the season, and the asset is coming.</summary>
    public bool Initialize(Action<BaseAssetAnchor> onAssetInstantiated) => false;
}
