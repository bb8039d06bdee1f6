/*
 * Treats the eight neighbours as a clockwise ring in steps of 45 degrees, so that turning is an
 * addition that wraps round; the values of eNeighbour must keep that order.
 */
using System.Collections.Generic;
using Engine.Numbers;
using ZARQ.Utilities;

namespace Tiles;

/// <summary>Going round a cell, and from its nodes into the world.</summary>
public static class TileExtensions
{
    /// <summary>
    /// One eighth, so a side gives a corner and a corner a side: left of East is NorthEast, left of
    /// NorthWest is West.
    /// </summary>
    public static eNeighbour LeftSide(this eNeighbour side) => Turn(side, -1);

    public static eNeighbour RightSide(this eNeighbour side) => Turn(side, 1);

    public static eNeighbour OppositeSide(this eNeighbour side) => Turn(side, 4);

    /// <param name="eighths">To the right.</param>
    internal static eNeighbour Turn(this eNeighbour side, int eighths) => (eNeighbour)MathFunctionsUtility.Modulo((int)side + eighths, (int)eNeighbour.NumNeighbours);

    public static Vector3 TileWorldPosition(this Vector3Int node, Vector3 origin, float floorHeight) => origin + new Vector3(node.X, node.Y * floorHeight, node.Z);

    /// <summary>In degrees, positive to the right. Slopes are ignored.</summary>
    public static float TurnAngle(this TileEdge edge, TileEdge next)
        => Vector3.SignedAngle(new Vector3(edge.Direction.X, 0, edge.Direction.Z), new Vector3(next.Direction.X, 0, next.Direction.Z), Vector3.Up);

    /// <summary>
    /// Only the eight single steps match; (0, 0) and (2, 0) both give Middle.
    /// </summary>
    public static eNeighbour NeighbourDirection(this Vector2Int offset)
    {
        foreach (var (side, step) in TileConstants.GRID_OFFSETS)
        {
            if (step == offset)
            {
                return side;
            }
        }
        return eNeighbour.Middle;
    }

    /// <summary>
    /// A null or empty list gives default, which for numbers looks like a stored 0.
    /// </summary>
    public static T LastItem<T>(this List<T> list) => list is { Count: > 0 } ? list[^1] : default;
}
