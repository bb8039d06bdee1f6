using System;

namespace Engine.Numbers;

/// <summary>Soft lines through a few points: shores, paths, the line of a smile.</summary>
public static class SmoothLine
{
    /// <summary>A line that runs smoothly through all the points, with so many steps from each to the next.</summary>
    public static Vector3[] Through(ReadOnlySpan<Vector3> points, int steps, bool isClosed = false)
    {
        if (points.Length < 2)
        {
            return points.ToArray();
        }
        var parts = isClosed ? points.Length : points.Length - 1;
        var line = new Vector3[parts * steps + 1];
        for (var i = 0; i < line.Length; i++)
        {
            var at = Math.Min(i / steps, parts - 1);
            var t = (i - at * steps) / (float)steps;
            line[i] = Between(At(points, at - 1, isClosed), At(points, at, isClosed), At(points, at + 1, isClosed), At(points, at + 2, isClosed), t);
        }
        return line;
    }

    private static Vector3 At(ReadOnlySpan<Vector3> points, int i, bool isClosed)
        => points[isClosed ? (i + points.Length) % points.Length : Math.Clamp(i, 0, points.Length - 1)];

    private static Vector3 Between(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t)
        => (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * 0.5f;
}
