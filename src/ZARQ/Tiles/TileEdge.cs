/*
 * Describes a directed step between grid nodes and derives its directions in the world.
 */
using Engine.Numbers;

namespace Tiles;

/// <summary>From one node of the grid to another; y counts floors.</summary>
public class TileEdge
{
    public Vector3Int StartNode;
    public Vector3Int EndNode;

    public Vector3Int Direction => new(EndNode.X - StartNode.X, EndNode.Y - StartNode.Y, EndNode.Z - StartNode.Z);

    /// <summary>
    /// Seen from above: (1, 0, 1) is diagonal, (1, 1, 0) up a ramp isn't.
    /// </summary>
    public bool IsDiagonal => StartNode.X != EndNode.X && StartNode.Z != EndNode.Z;

    /// <summary>
    /// The origin cancels out in the difference.
    /// </summary>
    public Vector3 GetForward(Vector3 origin, float floorHeight)
        => (EndNode.TileWorldPosition(origin, floorHeight) - StartNode.TileWorldPosition(origin, floorHeight)).Normalized;

    /// <summary>
    /// Height is dropped first, so right stays level on slopes.
    /// </summary>
    public Vector3 GetRight(Vector3 origin, float floorHeight) => Vector3.Cross(Vector3.Up, (GetForward(origin, floorHeight) with { Y = 0 }).Normalized);
}
