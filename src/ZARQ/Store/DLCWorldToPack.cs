using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Worlds;

namespace ZARQ.Store;

/// <summary>The packs of content that a world needs. A world that isn't listed needs none.</summary>
public sealed class DLCWorldToPack : DataAsset
{
    public bool DoesWorldHaveDLC(World world) => false;

    public List<string> GetPacksForWorld(World world) => null;
}
