using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Worlds;

namespace ZARQ.Store;

/// <summary>The content packs in the order in which they came out.</summary>
public sealed class ExpansionPackDefinition : DataAsset
{
    [Authored]
    private string[] m_PackReleaseOrder = [];

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<string> PacksInReleaseOrder => m_PackReleaseOrder;

    /// <summary>The newest whose pup can be played; null when there is none.</summary>
    public string LatestReleasedPack => Array.FindLast(m_PackReleaseOrder, ZARQStore.IsReleased);
}
