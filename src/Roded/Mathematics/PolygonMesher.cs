using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;

namespace Roded.Mathematics;

/// <summary>Makes a mesh of an outline with holes, all in one plane that isn't upright.</summary>
public static class PolygonMesher
{
    // No two corners may lie on one another while it is cut into triangles: all are drawn in by this, so that loops which
    // touch come apart, and each hole is joined to the outline by a slit.
    private const float Gap = 0.002f;
    private const float Slit = 0.0005f;

    /// <param name="normal">The side from which it is seen.</param>
    public static bool TryMake(IReadOnlyList<Vector3> outline, IReadOnlyList<IReadOnlyList<Vector3>> holes, Vector3 normal, out Mesh mesh, out string problem)
    {
        mesh = null;
        problem = outline.Count < 3 ? "The outline has too few corners." : null;
        // The outline runs to the left and holes to the right, as they come from above.
        List<(Vector2 Flat, Vector3 Point)> corners = [.. Flatten(outline, isLeft: true)];
        var left = holes.Where(static hole => hole.Count >= 3).Select(static hole => Flatten(hole, isLeft: false)).OrderByDescending(static hole => hole.Max(static corner => corner.Flat.X)).ToList();
        while (problem is null && left.Count > 0)
        {
            if (!TryJoin(corners, left))
            {
                problem = "A hole can't be reached.";
            }
        }
        var triangles = problem is null ? Polygon.Triangulate([.. corners.Select(static corner => corner.Flat)]) : null;
        if (triangles is null)
        {
            problem ??= "The outline crosses itself.";
            return false;
        }
        var points = corners.Select(static corner => corner.Point).ToArray();
        for (var i = 0; i < triangles.Length; i += 3)
        {
            Vector3 a = points[triangles[i]], b = points[triangles[i + 1]], c = points[triangles[i + 2]];
            if (Vector3.Dot(Vector3.Cross(b - a, c - a), normal) < 0)
            {
                (triangles[i + 1], triangles[i + 2]) = (triangles[i + 2], triangles[i + 1]);
            }
        }
        mesh = new Mesh { Name = "Polygon", Vertices = points, Normals = [.. Enumerable.Repeat(normal, points.Length)], Triangles = [triangles] };
        return true;
    }

    private static List<(Vector2 Flat, Vector3 Point)> Flatten(IReadOnlyList<Vector3> points, bool isLeft)
    {
        var flat = points.Select(static point => (Flat: new Vector2(point.X, point.Z), Point: point)).ToList();
        var area = flat.Select((corner, i) => Triangle.Cross(corner.Flat, flat[(i + 1) % flat.Count].Flat)).Sum();
        if (area > 0 != isLeft)
        {
            flat.Reverse();
        }
        // The inside lies to the left of each edge.
        return [.. flat.Select((corner, i) => (corner.Flat + (Left(flat, i) + Left(flat, (i + flat.Count - 1) % flat.Count)) * Gap, corner.Point))];

        static Vector2 Left(List<(Vector2 Flat, Vector3 Point)> loop, int edge)
        {
            var way = (loop[(edge + 1) % loop.Count].Flat - loop[edge].Flat).Normalized;
            return new Vector2(-way.Y, way.X);
        }
    }

    // The shortest way that crosses nothing.
    private static bool TryJoin(List<(Vector2 Flat, Vector3 Point)> corners, List<List<(Vector2 Flat, Vector3 Point)>> holes)
    {
        var hole = holes[0];
        var ways = from i in Enumerable.Range(0, corners.Count) from j in Enumerable.Range(0, hole.Count) orderby (corners[i].Flat - hole[j].Flat).LengthSquared select (i, j);
        foreach (var (i, j) in ways)
        {
            var (from, to) = (corners[i].Flat, hole[j].Flat);
            if (Leads(corners, i, to) && Leads(hole, j, from) && !Crosses(corners, from, to) && !holes.Exists(other => Crosses(other, from, to)))
            {
                var next = corners[(i + 1) % corners.Count].Flat;
                var before = hole[(j + hole.Count - 1) % hole.Count].Flat;
                corners.InsertRange(i + 1, [.. hole[j..], .. hole[..j], (to + (before - to).Normalized * Slit, hole[j].Point), (from + (next - from).Normalized * Slit, corners[i].Point)]);
                holes.RemoveAt(0);
                return true;
            }
        }
        return false;
    }

    // Whether a place lies inwards, seen from a corner.
    private static bool Leads(List<(Vector2 Flat, Vector3 Point)> loop, int corner, Vector2 to)
    {
        Vector2 at = loop[corner].Flat, before = loop[(corner + loop.Count - 1) % loop.Count].Flat, after = loop[(corner + 1) % loop.Count].Flat;
        bool isLeftOfFirst = Triangle.Cross(at - before, to - at) > 0, isLeftOfSecond = Triangle.Cross(after - at, to - at) > 0;
        return Triangle.Cross(at - before, after - at) >= 0 ? isLeftOfFirst && isLeftOfSecond : isLeftOfFirst || isLeftOfSecond;
    }

    private static bool Crosses(List<(Vector2 Flat, Vector3 Point)> loop, Vector2 from, Vector2 to)
    {
        for (var i = 0; i < loop.Count; i++)
        {
            Vector2 a = loop[i].Flat, b = loop[(i + 1) % loop.Count].Flat;
            if (a != from && b != from && a != to && b != to
                && Triangle.Cross(to - from, a - from) >= 0 != Triangle.Cross(to - from, b - from) >= 0
                && Triangle.Cross(b - a, from - a) >= 0 != Triangle.Cross(b - a, to - a) >= 0)
            {
                return true;
            }
        }
        return false;
    }
}
