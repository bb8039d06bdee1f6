using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;

namespace ContentTool.Pictures;

/// <summary>Finds the outlines of what is visible in a picture.</summary>
internal static class OutlineTracer
{
    // In pixels: the steps of a slanting outline are no corners.
    private const float Deviation = 0.75f;
    private const float SmallestArea = 4;

    // The four directions, counterclockwise from the right.
    private static readonly (int X, int Y)[] s_ways = [(1, 0), (0, 1), (-1, 0), (0, -1)];

    /// <summary>The outlines in pixels from the bottom left. The visible side is on their left, so holes run the other way round.</summary>
    public static List<List<Vector2>> Trace(Texture picture)
    {
        var (outlines, begun) = (new List<List<Vector2>>(), new HashSet<(int, int)>());
        for (var y = 0; y < picture.Height; y++)
        {
            for (var x = 0; x < picture.Width; x++)
            {
                // Each outline runs to the right somewhere, so it is enough to look for such places.
                if (IsSeen(picture, x, y) && !IsSeen(picture, x, y - 1) && !begun.Contains((x, y)))
                {
                    outlines.Add(Simplify(Follow(picture, x, y, begun)));
                }
            }
        }
        outlines.RemoveAll(static line => line.Count < 3 || MathF.Abs(Tessellator.Area(line)) < SmallestArea);
        return outlines;
    }

    private static bool IsSeen(Texture picture, int x, int y)
        => x >= 0 && y >= 0 && x < picture.Width && y < picture.Height && picture.Pixels[y * picture.Width + x].A > 0;

    // Follows an outline through the middles of the pixels' sides, which lie nearer to the true outline than the corners.
    private static List<Vector2> Follow(Texture picture, int startX, int startY, HashSet<(int, int)> begun)
    {
        var line = new List<Vector2>();
        var (x, y, way) = (startX, startY, 0);
        do
        {
            if (way == 0)
            {
                begun.Add((x, y));
            }
            line.Add(new Vector2(x + s_ways[way].X * 0.5f, y + s_ways[way].Y * 0.5f));
            (x, y) = (x + s_ways[way].X, y + s_ways[way].Y);
            way = !IsSeenAhead(left: true) ? (way + 1) % 4 : IsSeenAhead(left: false) ? (way + 3) % 4 : way;
        }
        while ((x, y, way) != (startX, startY, 0));
        return line;

        // Four pixels meet in a corner.
        bool IsSeenAhead(bool left) => (left ? way : (way + 3) % 4) switch
        {
            0 => IsSeen(picture, x, y),
            1 => IsSeen(picture, x - 1, y),
            2 => IsSeen(picture, x - 1, y - 1),
            _ => IsSeen(picture, x, y - 1),
        };
    }

    private static List<Vector2> Simplify(List<Vector2> line)
    {
        var far = Enumerable.Range(0, line.Count).MaxBy(i => (line[i] - line[0]).LengthSquared);
        var kept = new List<Vector2>();
        Keep(0, far);
        Keep(far, line.Count);
        return kept;

        void Keep(int from, int to)
        {
            Vector2 a = line[from], way = line[to % line.Count] - a;
            var (corner, furthest) = (-1, Deviation);
            for (var i = from + 1; i < to; i++)
            {
                var point = line[i] - a;
                var along = Math.Clamp(Vector2.Dot(point, way) / MathF.Max(way.LengthSquared, float.Epsilon), 0, 1);
                var distance = (point - way * along).Length;
                (corner, furthest) = distance > furthest ? (i, distance) : (corner, furthest);
            }
            if (corner < 0)
            {
                kept.Add(a);
                return;
            }
            Keep(from, corner);
            Keep(corner, to);
        }
    }
}
