/*
 * Turns the outlines of a filled area into triangles in two steps. Flatten replaces curves by
 * straight pieces, as many as TessellationOptions.PiecesFor asks for, and gives a list of points
 * for each outline, whose last point counts as joined to the first. Cut tells filled outlines from
 * holes, joins each filled one with its holes into a single outline and clips that corner by
 * corner. Outlines must not cross each other, as Cut places each by its first point alone.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using SkiaSharp;

namespace ContentTool.Pictures;

/// <summary>How near straight pieces must stay to the curve that they replace.</summary>
/// <param name="MaxCordDeviation">How far a piece may lie beside it.</param>
/// <param name="MaxTanAngleDeviation">How far the curve may turn along a piece, in radians.</param>
internal readonly record struct TessellationOptions(float MaxCordDeviation, float MaxTanAngleDeviation)
{
    /// <summary>
    /// Cutting a curve into n pieces divides its distance from them by about n squared, hence the
    /// root; bend is the distance for one piece. With bend 4, MaxCordDeviation 0.01 and a quarter
    /// turn at 0.1 radians, the two needs are 20 and 15.7, so 20 pieces result. A straight curve
    /// gets 1.
    /// </summary>
    public int PiecesFor(float bend, params ReadOnlySpan<Vector2> ways)
    {
        var turn = 0f;
        for (var i = 1; i < ways.Length; i++)
        {
            turn += MathF.Abs(MathF.Atan2(ways[i - 1].X * ways[i].Y - ways[i - 1].Y * ways[i].X, Vector2.Dot(ways[i - 1], ways[i])));
        }
        return Math.Clamp((int)MathF.Ceiling(MathF.Max(MathF.Sqrt(bend / MaxCordDeviation), turn / MaxTanAngleDeviation)), 1, 64);
    }
}

/// <summary>Cuts filled shapes with holes into triangles.</summary>
internal static class Tessellator
{
    /// <summary>The outlines of an area that doesn't cross itself; one inside another is a hole in it.</summary>
    public static List<List<Vector2>> Flatten(SKPath path, TessellationOptions options)
    {
        var outlines = new List<List<Vector2>>();
        var outline = new List<Vector2>();
        using var steps = path.CreateRawIterator();
        var points = new SKPoint[4];
        for (var verb = steps.Next(points); verb != SKPathVerb.Done; verb = steps.Next(points))
        {
            switch (verb)
            {
                case SKPathVerb.Move:
                    outlines.Add(outline = [ToVector(points[0])]);
                    break;
                case SKPathVerb.Line:
                    outline.Add(ToVector(points[1]));
                    break;
                case SKPathVerb.Quad or SKPathVerb.Conic:
                    AddCurve(outline, ToVector(points[0]), ToVector(points[1]), ToVector(points[2]), verb == SKPathVerb.Conic ? steps.ConicWeight() : 1, options);
                    break;
                case SKPathVerb.Cubic:
                    AddCurve(outline, ToVector(points[0]), ToVector(points[1]), ToVector(points[2]), ToVector(points[3]), options);
                    break;
            }
        }
        outlines.ForEach(static line => Tidy(line));
        // Comes after Tidy, which can leave fewer than three points. What remains has an area
        // other than zero, so Turned can tell its direction.
        outlines.RemoveAll(static line => line.Count < 3 || Math.Abs(Area(line)) < 0.01f);
        return outlines;
    }

    public static (List<Vector2> Vertices, List<int> Triangles) Cut(List<List<Vector2>> outlines)
    {
        var (vertices, triangles) = (new List<Vector2>(), new List<int>());
        // Even depths are filled, odd ones are holes. A ring with an island in it has depths 0, 1
        // and 2, so the outer edge gets the hole and the island is cut by itself.
        var depths = outlines.ConvertAll(line => outlines.Count(other => other != line && Contains(other, line[0])));
        for (var i = 0; i < outlines.Count; i++)
        {
            if (depths[i] % 2 == 0)
            {
                var holes = outlines.Where((hole, at) => depths[at] == depths[i] + 1 && Contains(outlines[i], hole[0])).ToList();
                var whole = Join(Turned(outlines[i], counterClockwise: true), holes.ConvertAll(static hole => Turned(hole, counterClockwise: false)));
                // The offset is the count before these vertices are added. A square with a square
                // hole gives 4 + 4 + 2 = 10 vertices, as both ends of the joining cut occur twice,
                // and 8 triangles.
                Clip(whole, vertices.Count, triangles);
                vertices.AddRange(whole);
            }
        }
        return (vertices, triangles);
    }

    private static Vector2 ToVector(SKPoint point) => new(point.X, point.Y);

    private static void AddCurve(List<Vector2> outline, Vector2 a, Vector2 b, Vector2 c, float weight, TessellationOptions options)
    {
        // A quarter of this length is the quadratic curve's distance from its chord at the middle.
        // The loop starts at 1 because the start point is already in the outline.
        var count = options.PiecesFor((a - b * 2 + c).Length / 4, b - a, c - b);
        for (var i = 1; i <= count; i++)
        {
            float t = (float)i / count, u = 1 - t;
            float wa = u * u, wb = 2 * u * t * weight, wc = t * t;
            outline.Add((a * wa + b * wb + c * wc) / (wa + wb + wc));
        }
    }

    private static void AddCurve(List<Vector2> outline, Vector2 a, Vector2 b, Vector2 c, Vector2 d, TessellationOptions options)
    {
        var count = options.PiecesFor(0.75f * MathF.Max((a - b * 2 + c).Length, (b - c * 2 + d).Length), b - a, c - b, d - c);
        for (var i = 1; i <= count; i++)
        {
            float t = (float)i / count, u = 1 - t;
            outline.Add(a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + d * (t * t * t));
        }
    }

    private static void Tidy(List<Vector2> line)
    {
        // Runs backwards, so a removal doesn't shift the points still to be checked. The last
        // point is compared with the first, which drops a repeated start.
        for (var i = line.Count - 1; i >= 0 && line.Count > 1; i--)
        {
            if ((line[i] - line[(i + 1) % line.Count]).LengthSquared < 1e-6f)
            {
                line.RemoveAt(i);
            }
        }
    }

    private static double Cross(Vector2 a, Vector2 b, Vector2 c) => ((double)b.X - a.X) * ((double)c.Y - a.Y) - ((double)b.Y - a.Y) * ((double)c.X - a.X);

    public static float Area(List<Vector2> line)
    {
        var area = 0f;
        for (int i = 0, j = line.Count - 1; i < line.Count; j = i++)
        {
            area += line[j].X * line[i].Y - line[i].X * line[j].Y;
        }
        return area / 2;
    }

    private static List<Vector2> Turned(List<Vector2> line, bool counterClockwise) => Area(line) > 0 == counterClockwise ? line : [.. Enumerable.Reverse(line)];

    private static bool Contains(List<Vector2> line, Vector2 point)
    {
        var isInside = false;
        for (int i = 0, j = line.Count - 1; i < line.Count; j = i++)
        {
            // A corner at the point's own height belongs to one side only, so it isn't counted
            // twice, and level edges fail the first test before the division by zero.
            if (line[i].Y > point.Y != line[j].Y > point.Y && point.X < (line[j].X - line[i].X) * (point.Y - line[i].Y) / (line[j].Y - line[i].Y) + line[i].X)
            {
                isInside = !isInside;
            }
        }
        return isInside;
    }

    // A cut from each hole to the nearest corner that can be seen from it makes one outline of all.
    private static List<Vector2> Join(List<Vector2> outer, List<List<Vector2>> holes)
    {
        var whole = new List<Vector2>(outer);
        foreach (var hole in holes.OrderByDescending(static hole => hole.Max(static point => point.X)).ToArray())
        {
            var from = hole.IndexOf(hole.MaxBy(static point => point.X));
            var to = Enumerable.Range(0, whole.Count).OrderBy(i => (whole[i] - hole[from]).LengthSquared)
                .Cast<int?>().FirstOrDefault(i => !IsCut(hole[from], whole[i!.Value], whole) && !holes.Exists(other => IsCut(hole[from], whole[i!.Value], other))) ?? 0;
            // The walk goes out to the hole, round it and back. For A, B, C, D with the cut at B
            // and a hole p, q, r entered at r, it becomes A, B, r, p, q, r, B, C, D.
            whole.InsertRange(to + 1, [.. hole.Skip(from), .. hole.Take(from + 1), whole[to]]);
        }
        return whole;
    }

    private static bool IsCut(Vector2 a, Vector2 b, List<Vector2> line)
    {
        for (int i = 0, j = line.Count - 1; i < line.Count; j = i++)
        {
            // Only true crossings count: a shared corner makes a product zero, and the cut itself
            // begins and ends at corners of these outlines.
            if (Cross(a, b, line[i]) * Cross(a, b, line[j]) < 0 && Cross(line[i], line[j], a) * Cross(line[i], line[j], b) < 0)
            {
                return true;
            }
        }
        return false;
    }

    private static void Clip(List<Vector2> line, int first, List<int> triangles)
    {
        var left = Enumerable.Range(0, line.Count).ToList();
        while (left.Count > 2)
        {
            var ear = -1;
            var best = double.NegativeInfinity;
            for (var i = 0; i < left.Count; i++)
            {
                var (a, b, c) = (line[left[(i + left.Count - 1) % left.Count]], line[left[i]], line[left[(i + 1) % left.Count]]);
                var turn = Cross(a, b, c);
                // Corners are compared by place and not by index, as a joining cut puts the same
                // point into the outline twice. IsInside counts the border too, so the twin would
                // otherwise block the ear.
                if (turn > 1e-9 && !left.Exists(at => line[at] != a && line[at] != b && line[at] != c && IsInside(a, b, c, line[at])))
                {
                    ear = i;
                    break;
                }
                // If rounding errors leave no corner that can be cut off, the flattest one is the least loss.
                if (-Math.Abs(turn) > best)
                {
                    (ear, best) = (i, -Math.Abs(turn));
                }
            }
            // A corner chosen as the flattest may have no area or turn inwards; it is then dropped
            // without a triangle. Each round removes one corner, so the loop ends.
            if (Cross(line[left[(ear + left.Count - 1) % left.Count]], line[left[ear]], line[left[(ear + 1) % left.Count]]) > 1e-9)
            {
                triangles.AddRange([first + left[(ear + left.Count - 1) % left.Count], first + left[ear], first + left[(ear + 1) % left.Count]]);
            }
            left.RemoveAt(ear);
        }
    }

    private static bool IsInside(Vector2 a, Vector2 b, Vector2 c, Vector2 point) => Cross(a, b, point) >= 0 && Cross(b, c, point) >= 0 && Cross(c, a, point) >= 0;
}
