using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>Triangles of a large mesh that lie close together, so that those out of sight can be left out.</summary>
/// <param name="First">Of their corners, in the order that <see cref="Split"/> left.</param>
/// <param name="Box">Around them, where the mesh is at rest.</param>
internal readonly record struct MeshCell(int First, int Count, Bounds Box)
{
    // Fewer wouldn't be worth a call of their own.
    private const int FewestTriangles = 256;

    /// <summary>Whether a list of corners is long enough to be split.</summary>
    public static bool IsWorthIt(int corners) => corners >= FewestTriangles * 3 * 4;

    /// <summary>Puts the triangles into an order in which neighbours stand together.</summary>
    public static MeshCell[] Split(Vector3[] vertices, Span<ushort> corners)
    {
        var cells = new List<MeshCell>();
        Split(vertices, corners, 0, cells);
        return [.. cells];
    }

    private static void Split(Vector3[] vertices, Span<ushort> corners, int first, List<MeshCell> cells)
    {
        Vector3 min = vertices[corners[0]], max = min, sum = default;
        foreach (var corner in corners)
        {
            var vertex = vertices[corner];
            (min, max, sum) = (Vector3.Min(min, vertex), Vector3.Max(max, vertex), sum + vertex);
        }
        var (size, middle) = (max - min, sum / corners.Length);
        var axis = size.X >= size.Y && size.X >= size.Z ? 0 : size.Z >= size.Y ? 2 : 1;
        var half = corners.Length >= FewestTriangles * 3 * 2 ? Divide(vertices, corners, axis, middle[axis] * 3) : 0;
        if (half == 0 || half == corners.Length)
        {
            cells.Add(new MeshCell(first, corners.Length, Bounds.FromCorners(min, max)));
            return;
        }
        Split(vertices, corners[..half], first, cells);
        Split(vertices, corners[half..], first + half, cells);
    }

    // Puts the triangles below the middle first.
    private static int Divide(Vector3[] vertices, Span<ushort> corners, int axis, float middle)
    {
        var low = 0;
        for (var i = 0; i < corners.Length; i += 3)
        {
            if (vertices[corners[i]][axis] + vertices[corners[i + 1]][axis] + vertices[corners[i + 2]][axis] < middle)
            {
                for (var corner = 0; corner < 3; corner++)
                {
                    (corners[low + corner], corners[i + corner]) = (corners[i + corner], corners[low + corner]);
                }
                low += 3;
            }
        }
        return low;
    }
}
