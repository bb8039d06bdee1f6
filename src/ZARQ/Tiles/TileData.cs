using System.Collections.Generic;
using Engine.Numbers;

namespace Tiles;

/// <summary>One cell of a map.</summary>
public class TileData
{
    public Vector2Int Coordinates;
    public float Height;
    public int TerrainType;
    public eTileType TileType;

    /// <summary>Of a diagonal the corner that is cut off, of a ramp the side towards which it rises.</summary>
    public eNeighbour TileDirection;

    /// <summary>In the order in which they were added.</summary>
    public OrderedDictionary<eNeighbour, TerrainEdge> TileEdges = [];

    /// <summary>The terrain in the corner that is cut off; None if there is none.</summary>
    public eTerrainType LowerTerrainType = eTerrainType.None;
    public int LowerHeight = -1;

    /// <summary>The number of levels above the lowest one.</summary>
    public int Elevation;

    public eTerrainType TopTerrainType => (eTerrainType)TerrainType;

    /// <summary>A corner, or the middle of a side.</summary>
    public Vector3 NodePosition(eNeighbour node, Vector2 tileSize)
    {
        var offset = TileConstants.GRID_OFFSETS.GetValueOrDefault(node);
        return new Vector3(tileSize.X * (Coordinates.X + 0.5f + offset.X * 0.5f), Height, tileSize.Y * (Coordinates.Y + 0.5f + offset.Y * 0.5f));
    }

    public Vector3 TilePosition(Vector2 tileSize) => NodePosition(eNeighbour.Middle, tileSize);
}
