using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using static ZARQ.PatternGeneration.DeterministicTileObject;

namespace ZARQ.PatternGeneration;

/// <summary>What one kind of thing in the lanes may look like.</summary>
[Serializable]
public sealed class VisualKeys
{
    [Authored]
    public eTileType m_Name;

    /// <summary>So many of each are made beforehand.</summary>
    [Authored]
    public int m_AmountToLoadPerKey;

    [Authored]
    public List<AssetReference> TileVisuals = [];
}
