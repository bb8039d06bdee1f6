using System;
using System.Collections.Generic;

namespace Tiles;

/// <summary>The layers of a map of the Tiled editor.</summary>
[Serializable]
public class Layers
{
    public List<Layer> layers;

    /// <summary>The data of the first layer whose name contains a text.</summary>
    public int[] GetData(string layerName) => layers?.Find(layer => layer.name?.Contains(layerName, StringComparison.Ordinal) == true)?.data;
}

/// <summary>One layer of the map.</summary>
[Serializable]
public class Layer
{
    /// <summary>A tile's number for each cell, row by row from the top; 0 for none.</summary>
    public int[] data;
    public int width;
    public int height;
    public string name;
}
