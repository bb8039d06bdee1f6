/*
 * Lays separate marks along a smoothed line and covers the ground by the distance to the nearest
 * one. Prepare files each mark in the grid cells it can affect, so Paint needs to look in only the
 * cell of its place. Prepare must end before anything else is asked; it adds to the grid without
 * emptying it, so it may run only once. MayPaint and Room measure from the line, not from single
 * marks.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;

namespace Engine.Land;

/// <summary>Marks in a row along a line: stepping stones, or footprints.</summary>
public sealed class StepsFeature : LandFeature
{
    private const float CellSize = 4;

    public List<Vector2> Points = [];

    /// <summary>From one to the next.</summary>
    public float Every = 1;

    /// <summary>How far they lie to the left and to the right of the line, in turn.</summary>
    public float Aside;

    /// <summary>Half their width and half their length.</summary>
    public Vector2 Size = new(0.36f, 0.3f);

    /// <summary>The number of toes before a paw print, in an arc.</summary>
    public int Toes;

    public Color Color = new(0.93f, 0.89f, 0.8f);

    /// <summary>Every second one has it, as on a kerb. None for all alike.</summary>
    public Color OtherColor = new(0, 0, 0, 0);

    public GroundKind Kind;

    private readonly Dictionary<(int X, int Y), List<Step>> _steps = [];
    private LandLine _line = LandLine.Empty;

    /// <summary>
    /// The factors leave room for the largest size, 1.12 times Size: toes end at most 1.42 + 0.42 =
    /// 1.84 sizes out, so about 2.06.
    /// </summary>
    private float Reach => MathF.Abs(Aside) + MathF.Max(Size.X, Size.Y) * (Toes > 0 ? 2.2f : 1.2f);

    public override void Prepare(Landscape land)
    {
        _line = new LandLine(Points, false);
        var points = SmoothLine.Through([.. Points.Select(static point => new Vector3(point.X, 0, point.Y))], 8, isClosed: false);
        var (walked, count) = (0f, 0);
        for (var i = 1; i < points.Length; i++)
        {
            Vector2 from = new(points[i - 1].X, points[i - 1].Z), way = new Vector2(points[i].X, points[i].Z) - from;
            var length = way.Length;
            // The count runs on across segments, which keeps the spacing even around bends. With
            // Every 1 and segments of 2.5, the first gets marks 0, 1 and 2, and mark 3 lies 0.5
            // into the second. Every must be above 0, or this wouldn't end.
            for (; count * Every <= walked + length; count++)
            {
                var ahead = way / MathF.Max(length, 1e-6f);
                var place = from + ahead * (count * Every - walked) + new Vector2(ahead.Y, -ahead.X) * (count % 2 == 0 ? Aside : -Aside);
                // No two are alike.
                var size = 0.88f + 0.24f * Landscape.Noise(place * 3.7f, land.Seed + count);
                AddStep(new Step(place, ahead, Size * size, OtherColor.A > 0 && count % 2 == 1 ? OtherColor : Color));
            }
            walked += length;
        }
    }

    public override void Paint(Vector2 at, ref GroundPaint ground, float wobble)
    {
        if (_steps.TryGetValue(CellOf(at), out var steps))
        {
            var (nearest, color) = (float.PositiveInfinity, Color);
            foreach (var step in steps)
            {
                if (DistanceTo(step, at) is var distance && distance < nearest)
                {
                    (nearest, color) = (distance, step.Color);
                }
            }
            // A fifth of the wobble shifts the edge by less than 0.07, so small marks keep their
            // shape.
            ground.Cover(color, Kind, nearest + wobble * 0.2f);
        }
    }

    public override bool MayPaint(Vector2 around, float reach) => _line.IsNear(around, Reach + GroundPaint.Reach + reach);

    /// <summary>
    /// Below 0 between the marks too, so the whole strip counts as taken.
    /// </summary>
    public override float Room(Vector2 at) => _line.Distance(at, Reach + 20) - Reach;

    // Each is known wherever its edge can still be felt.
    private void AddStep(Step step)
    {
        var reach = new Vector2(1, 1) * (Reach + GroundPaint.Reach);
        var (min, max) = (CellOf(step.Place - reach), CellOf(step.Place + reach));
        for (var x = min.X; x <= max.X; x++)
        {
            for (var y = min.Y; y <= max.Y; y++)
            {
                if (!_steps.TryGetValue((x, y), out var steps))
                {
                    _steps[(x, y)] = steps = [];
                }
                steps.Add(step);
            }
        }
    }

    /// <summary>
    /// Rounds down, as a bare cast would put -0.5 and 0.5 into the same cell.
    /// </summary>
    private static (int X, int Y) CellOf(Vector2 at) => ((int)MathF.Floor(at.X / CellSize), (int)MathF.Floor(at.Y / CellSize));

    private float DistanceTo(Step step, Vector2 at)
    {
        var way = at - step.Place;
        // To its right, and ahead.
        var own = new Vector2(Vector2.Dot(way, new Vector2(step.Ahead.Y, -step.Ahead.X)), Vector2.Dot(way, step.Ahead));
        var distance = DistanceToOval(own, step.Size);
        for (var toe = 0; toe < Toes; toe++)
        {
            // Centred on straight ahead: four toes stand at -1.125, -0.375, 0.375 and 1.125
            // radians.
            var (sin, cos) = MathF.SinCos((toe - (Toes - 1) * 0.5f) * 0.75f);
            var middle = new Vector2(sin * step.Size.X * 1.25f, cos * step.Size.Y * 1.42f);
            distance = MathF.Min(distance, Vector2.Distance(own, middle) - step.Size.X * 0.42f);
        }
        return distance;
    }

    /// <summary>
    /// An estimate that needs no search, negative inside. For size (0.36, 0.3) and the point (0.72,
    /// 0), length is 2 and steep 5.56, which gives 0.36. At the centre steep is 0, so the smaller
    /// half stands in for the division.
    /// </summary>
    private static float DistanceToOval(Vector2 at, Vector2 size)
    {
        var near = new Vector2(at.X / size.X, at.Y / size.Y);
        var steep = new Vector2(near.X / size.X, near.Y / size.Y).Length;
        var length = near.Length;
        return steep < 1e-5f ? -MathF.Min(size.X, size.Y) : length * (length - 1) / steep;
    }

    private readonly record struct Step(Vector2 Place, Vector2 Ahead, Vector2 Size, Color Color);
}
