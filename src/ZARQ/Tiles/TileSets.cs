using System;
using System.Collections.Generic;

namespace Tiles;

/// <summary>The first number of each set of tiles.</summary>
[Serializable]
public class TileSets
{
    public List<TileSet> tilesets;

    /// <summary>The first number of the first set whose file name contains a text.</summary>
    public int GetFirstGID(string layerName) => tilesets?.Find(set => set.source?.Contains(layerName, StringComparison.Ordinal) == true)?.firstgid ?? 1;
}

/// <summary>The tiles of one file.</summary>
[Serializable]
public class TileSet
{
    public int firstgid;
    public string source;
}
