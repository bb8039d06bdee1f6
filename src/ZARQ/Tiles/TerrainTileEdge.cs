/*
 * Adds to a grid edge the two terrains that meet there and the index of a cell.
 */
using System.Runtime.CompilerServices;
using Engine.Numbers;

namespace Tiles;

/// <summary>An edge between two kinds of terrain.</summary>
public class TerrainTileEdge : TileEdge
{
    public eTerrainType TopTerrain;
    public eTerrainType BottomTerrain;
    public Vector2Int TileIndex;

    /// <summary>
    /// Direction counts, so the same edge run backwards is different; TileIndex is ignored.
    /// </summary>
    public override bool Equals(object other)
        => other is TerrainTileEdge edge && (StartNode, EndNode, TopTerrain, BottomTerrain) == (edge.StartNode, edge.EndNode, edge.TopTerrain, edge.BottomTerrain);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
