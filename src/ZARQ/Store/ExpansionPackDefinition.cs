using System;
using Engine.Objects;
using ZARQ.Worlds;

namespace ZARQ.Store;

/// <summary>The content packs in the order in which they came out.</summary>
public sealed class ExpansionPackDefinition : DataAsset
{
    [Authored]
    public string[] PacksInReleaseOrder { get; private set; } = [];

    /// <summary>The newest whose pup can be played; null when there is none.</summary>
    public string LatestReleasedPack => Array.FindLast(PacksInReleaseOrder, ZARQStore.IsReleased);
}
