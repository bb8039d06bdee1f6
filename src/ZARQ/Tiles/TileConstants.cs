/*
 * Holds the steps from a cell to its neighbours, with north as positive y; Middle has no entry,
 * and NodePosition then gets a zero offset.
 */
using System.Collections.Generic;
using Engine.Numbers;

namespace Tiles;

/// <summary>Which cells lie round one.</summary>
public static class TileConstants
{
    /// <summary>
    /// GatherMeshEdges uses it to tell border edges from diagonals.
    /// </summary>
    public static readonly eNeighbour[] SIDE_NEIGHBOURS = [eNeighbour.North, eNeighbour.East, eNeighbour.South, eNeighbour.West];

    public static readonly OrderedDictionary<eNeighbour, Vector2Int> GRID_OFFSETS = new()
    {
        [eNeighbour.North] = new(0, 1), [eNeighbour.NorthEast] = new(1, 1), [eNeighbour.East] = new(1, 0), [eNeighbour.SouthEast] = new(1, -1),
        [eNeighbour.South] = new(0, -1), [eNeighbour.SouthWest] = new(-1, -1), [eNeighbour.West] = new(-1, 0), [eNeighbour.NorthWest] = new(-1, 1),
    };
}
