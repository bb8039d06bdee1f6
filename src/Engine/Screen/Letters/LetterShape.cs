/*
 * Keeps a letter as straight lines and paints how far each cell of a grid is from them. Paths,
 * curves and other shapes all end in AddLine, which also widens Min and Max. Paint first lets Near
 * lower the distances around each line, then goes through the rows and, for filled shapes, uses
 * Cross to tell inside from outside. The working buffers are static and shared by all shapes, so
 * only one Paint may run at a time.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;
using SkiaSharp;

namespace Engine.Screen.Letters;

/// <summary>The shape of a letter: lines for a round pen, or the edge of a filled shape. Ten units are the size of the font.</summary>
internal sealed class LetterShape
{
    /// <summary>Curves become this many straight pieces.</summary>
    private const int Pieces = 10;

    /// <summary>
    /// The crossings of the row being painted, sorted by X; empty between rows.
    /// </summary>
    private static readonly List<(float X, int Turn)> s_crossings = [];
    /// <summary>
    /// Squared distances. It only grows, and each Paint refills the part it uses.
    /// </summary>
    private static float[] s_distances = [];

    private readonly List<(Vector2 From, Vector2 To)> _lines = [];

    /// <summary>Around the lines, without the pen's width. Upside down when there are none.</summary>
    public Vector2 Min { get; private set; } = new(float.MaxValue, float.MaxValue);
    public Vector2 Max { get; private set; } = new(float.MinValue, float.MinValue);

    public bool IsEmpty => _lines.Count == 0;

    public IReadOnlyList<(Vector2 From, Vector2 To)> Lines => _lines;

    /// <summary>
    /// The other shape must not be this one, as the list would change while it is walked.
    /// </summary>
    public void Add(LetterShape other, Vector2 shift = default)
    {
        foreach (var (from, to) in other._lines)
        {
            AddLine(from + shift, to + shift);
        }
    }

    /// <summary>Takes in SVG path commands.</summary>
    public void Add(string commands)
    {
        // The parser gives null for text it can't read.
        using var path = SKPath.ParseSvgPathData(commands) ?? throw new FormatException($"\"{commands}\" is no path");
        Add(path, Vector2.One);
    }

    /// <summary>
    /// Follows the path with the current point and the start of its contour, to which a Close
    /// returns. The scale is applied to each point, so a negative Y turns the shape upside down.
    /// </summary>
    public void Add(SKPath path, Vector2 scale)
    {
        using var steps = path.CreateRawIterator();
        var points = new SKPoint[4];
        Vector2 at = default, start = default;
        // Reads the array that Next fills, so it is only valid for the current step. Except for a
        // Move, point 0 is where the step begins, which "at" already holds.
        Vector2 Point(int i) => new(points[i].X * scale.X, points[i].Y * scale.Y);
        while (steps.Next(points) is var verb && verb != SKPathVerb.Done)
        {
            switch (verb)
            {
                case SKPathVerb.Move:
                    at = start = Point(0);
                    break;
                case SKPathVerb.Line:
                    at = AddLine(at, Point(1));
                    break;
                // A quadratic curve is a conic of weight 1.
                case SKPathVerb.Quad or SKPathVerb.Conic:
                    at = AddCurve(at, Point(1), Point(2), verb == SKPathVerb.Conic ? steps.ConicWeight() : 1);
                    break;
                case SKPathVerb.Cubic:
                    at = AddCurve(at, Point(1), Point(2), Point(3));
                    break;
                // A contour that already ended at its start needs no further line.
                case SKPathVerb.Close when at != start:
                    at = AddLine(at, start);
                    break;
            }
        }
    }

    /// <summary>
    /// Paints the distance of each point of a grid from the lines: 0 on them, 255 at <paramref name="reach"/> and beyond.
    /// </summary>
    /// <param name="first">The position of the first cell, at the bottom left.</param>
    /// <param name="step">The distance between two cells.</param>
    /// <param name="inside">The distance that counts for the edge of a filled shape; below 0 for a shape without filling.</param>
    public void Paint(Span<byte> grid, int width, Vector2 first, float step, float reach, float pen, float inside)
    {
        if (s_distances.Length < grid.Length)
        {
            s_distances = new float[grid.Length * 2];
        }
        var distances = s_distances.AsSpan(0, grid.Length);
        // Cells that no line comes near keep the full reach. Squares are compared so that only one
        // root per cell is needed at the end.
        distances.Fill(reach * reach);
        foreach (var (from, to) in _lines)
        {
            Near(distances, width, from, to, first, step, reach);
        }
        for (var y = 0; y < grid.Length / width; y++)
        {
            // The sum of the crossings to the left of the cell; anything but 0 is inside. A hole
            // therefore has to run the other way round than the edge about it.
            var turns = 0;
            var crossing = 0;
            if (inside >= 0)
            {
                Cross(first.Y + y * step);
            }
            for (var x = 0; x < width; x++)
            {
                // Cells and crossings both go from left to right, so the index never has to go
                // back within a row.
                for (; crossing < s_crossings.Count && s_crossings[crossing].X < first.X + x * step; crossing++)
                {
                    turns += s_crossings[crossing].Turn;
                }
                // A pen of 2 halves the distance, which makes the line look twice as thick at the
                // same threshold.
                var distance = MathF.Sqrt(distances[y * width + x]) / pen;
                if (inside >= 0)
                {
                    // With an edge at 0.5, a point 0.2 inside gets 0.3 and one 0.2 outside gets
                    // 0.7. With an edge at 0 the whole inside is 0.
                    distance = turns != 0 ? MathF.Max(0, inside - distance) : inside + distance;
                }
                // With a reach of 2, a distance of 0.5 becomes 64.
                grid[y * width + x] = (byte)MathF.Round(Math.Min(distance / reach, 1) * 255);
            }
            // Cross only appends, so the next row must find the list empty.
            s_crossings.Clear();
        }
    }

    /// <summary>
    /// Visits only the cells in the line's box widened by the reach and cut to the grid. Each cell
    /// keeps the smallest value, so the order of lines doesn't matter and strokes that touch flow
    /// together.
    /// </summary>
    private static void Near(Span<float> distances, int width, Vector2 from, Vector2 to, Vector2 first, float step, float reach)
    {
        Vector2 low = (Vector2.Min(from, to) - first) / step, high = (Vector2.Max(from, to) - first) / step, way = to - from;
        var cells = reach / step;
        // Keeps a line without length from dividing by zero; it then acts as a round dot.
        var squared = MathF.Max(way.LengthSquared, 1e-9f);
        int left = Math.Max(0, (int)(low.X - cells)), right = Math.Min(width - 1, (int)(high.X + cells) + 1);
        int bottom = Math.Max(0, (int)(low.Y - cells)), top = Math.Min(distances.Length / width - 1, (int)(high.Y + cells) + 1);
        for (var y = bottom; y <= top; y++)
        {
            var py = first.Y + y * step - from.Y;
            for (var x = left; x <= right; x++)
            {
                var px = first.X + x * step - from.X;
                // The nearest place on the line, from 0 to 1. The clamp makes the ends round: for
                // a line from (0, 0) to (4, 0), the point (5, 1) is measured from (4, 0), which
                // gives 2 squared.
                var along = Math.Clamp((px * way.X + py * way.Y) / squared, 0, 1);
                float dx = px - way.X * along, dy = py - way.Y * along;
                ref var distance = ref distances[y * width + x];
                distance = MathF.Min(distance, dx * dx + dy * dy);
            }
        }
    }

    // Where lines pass a height, from left to right: upwards they begin the inside, downwards they end it.
    private void Cross(float height)
    {
        foreach (var (from, to) in _lines)
        {
            // Only one end may be at or below the height. So a corner that lies just on it counts
            // once for a stroke that passes through, and level lines never reach the division.
            if (from.Y <= height != to.Y <= height)
            {
                s_crossings.Add((from.X + (height - from.Y) / (to.Y - from.Y) * (to.X - from.X), to.Y > from.Y ? 1 : -1));
            }
        }
        // Paint's single pass along the row relies on this order.
        s_crossings.Sort(static (a, b) => a.X.CompareTo(b.X));
    }

    /// <summary>
    /// The only place that changes the lines and their bounds. It returns the end, so that callers
    /// can go on from there.
    /// </summary>
    private Vector2 AddLine(Vector2 from, Vector2 to)
    {
        _lines.Add((from, to));
        Min = Vector2.Min(Min, Vector2.Min(from, to));
        Max = Vector2.Max(Max, Vector2.Max(from, to));
        return to;
    }

    /// <summary>
    /// Dividing by the sum of the shares lets the weight pull the curve towards its middle point.
    /// At t = 0.5 and weight 1 the shares are 0.25, 0.5 and 0.25. The last piece ends exactly at
    /// "to".
    /// </summary>
    private Vector2 AddCurve(Vector2 from, Vector2 over, Vector2 to, float weight)
    {
        var at = from;
        for (var i = 1; i <= Pieces; i++)
        {
            float t = (float)i / Pieces, a = (1 - t) * (1 - t), b = 2 * t * (1 - t) * weight, c = t * t;
            at = AddLine(at, (from * a + over * b + to * c) / (a + b + c));
        }
        return at;
    }

    /// <summary>
    /// The four shares of a cubic curve add up to 1, so nothing is divided.
    /// </summary>
    private Vector2 AddCurve(Vector2 from, Vector2 first, Vector2 second, Vector2 to)
    {
        var at = from;
        for (var i = 1; i <= Pieces; i++)
        {
            float t = (float)i / Pieces, u = 1 - t;
            at = AddLine(at, from * (u * u * u) + first * (3 * u * u * t) + second * (3 * u * t * t) + to * (t * t * t));
        }
        return at;
    }
}
