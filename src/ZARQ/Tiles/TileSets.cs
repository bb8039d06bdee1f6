using System;
using System.Collections.Generic;

namespace Tiles;

/// <summary>Where the numbers of a map's tiles begin.</summary>
[Serializable]
public class TileSets
{
    public List<TileSet> tilesets;

    /// <summary>Of the first set whose file's name contains this.</summary>
    public int GetFirstGID(string layerName) => tilesets?.Find(set => set.source?.Contains(layerName, StringComparison.Ordinal) == true)?.firstgid ?? 1;
}

/// <summary>The tiles of one file.</summary>
[Serializable]
public class TileSet
{
    public int firstgid;
    public string source;
}
