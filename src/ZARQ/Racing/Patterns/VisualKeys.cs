using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using static ZARQ.PatternGeneration.DeterministicTileObject;

namespace ZARQ.PatternGeneration;

/// <summary>The looks of one kind of thing in the lanes.</summary>
[Serializable]
public sealed class VisualKeys
{
    [Authored]
    public eTileType m_Name;

    /// <summary>The number of objects that are made beforehand for each look.</summary>
    [Authored]
    public int m_AmountToLoadPerKey;

    [Authored]
    public List<AssetReference> TileVisuals = [];
}
