using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Land;

/// <summary>The base of everything that shapes or paints the ground.</summary>
public abstract class LandFeature
{
    public virtual void Prepare(Landscape land)
    {
    }

    /// <summary>Returns the new height of a place.</summary>
    public virtual float Shape(Vector2 at, float height) => height;

    /// <summary>Covers the ground here; wobble moves edges a little.</summary>
    public virtual void Paint(Vector2 at, ref GroundPaint ground, float wobble)
    {
    }

    /// <summary>Whether <see cref="Paint"/> may change anything so near to a place. It is asked once for many points.</summary>
    public virtual bool MayPaint(Vector2 around, float reach) => false;

    /// <summary>How far away it is, if nothing may grow on it.</summary>
    public virtual float Room(Vector2 at) => float.PositiveInfinity;

    /// <summary>Whether <see cref="GrassAt"/> and <see cref="MeadowAt"/> ever answer anything.</summary>
    public virtual bool HasMeadows => false;

    /// <summary>Returns the new colour of the grass at a place.</summary>
    /// <param name="patches">From 0 for the first colour of a meadow to 1 for the second.</param>
    /// <param name="wobble">From 0 to 1; moves borders a little to and fro.</param>
    public virtual Color GrassAt(Vector2 at, Color grass, float patches, float wobble) => grass;

    /// <summary>The name of the meadow at a place; null if the feature has none there.</summary>
    public virtual string? MeadowAt(Vector2 at) => null;
}

/// <summary>A round hill, or a hollow where its height is below 0.</summary>
public sealed class HillFeature : LandFeature
{
    public Vector2 At;
    public float Radius = 20;
    public float Height = 4;

    public override float Shape(Vector2 at, float height)
        => height + Height * Maths.SmoothStep(0, 1, 1 - Vector2.Distance(at, At) / Radius);
}

/// <summary>A round meadow on which only small plants grow.</summary>
public sealed class ClearingFeature : LandFeature
{
    public Vector2 At;
    public float Radius = 10;

    /// <summary>Plants that need no more room than this grow here all the same.</summary>
    public float Smallest = 2;

    public override float Room(Vector2 at) => MathF.Max(Vector2.Distance(at, At) - Radius, Smallest);
}

/// <summary>A round place of one height to build on, paved if it has a colour.</summary>
public sealed class SquareFeature : LandFeature
{
    public Vector2 At;
    public float Radius = 10;
    public float Height;

    /// <summary>How wide the slope round it is.</summary>
    public float Slope = 10;

    public Color Color = new(0, 0, 0, 0);

    public GroundKind Kind;

    public override float Shape(Vector2 at, float height)
        => Maths.Lerp(height, Height, Maths.SmoothStep(0, 1, 1 - (Vector2.Distance(at, At) - Radius) / MathF.Max(Slope, 0.01f)));

    public override void Paint(Vector2 at, ref GroundPaint ground, float wobble)
    {
        if (Color.A > 0)
        {
            // Laid with a cord, not trodden.
            ground.Cover(Color, Kind, Vector2.Distance(at, At) - Radius + wobble * (Kind == GroundKind.Stones ? 0.25f : 1));
        }
    }

    public override bool MayPaint(Vector2 around, float reach) => Color.A > 0 && Vector2.Distance(around, At) - Radius < GroundPaint.Reach + reach;

    public override float Room(Vector2 at) => Color.A == 0 ? float.PositiveInfinity : Vector2.Distance(at, At) - Radius;
}

/// <summary>A path through points.</summary>
public sealed class PathFeature : LandFeature
{
    public List<Vector2> Points = [];
    public float Width = 3;
    public Color Color = new(0.95f, 0.88f, 0.74f);
    public GroundKind Kind;

    private LandLine _line = LandLine.Empty;

    public override void Prepare(Landscape land) => _line = new LandLine(Points, false);

    public override float Shape(Vector2 at, float height) => height - 0.07f * Maths.SmoothStep(0, 1, 1 - (_line.Distance(at, Width) - Width * 0.35f) / 0.8f);

    public override void Paint(Vector2 at, ref GroundPaint ground, float wobble)
    {
        var distance = _line.Distance(at, MathF.Max(Width, Width * 0.5f + GroundPaint.Reach));
        // Wheels leave two tracks on roads, which are lost where others drive across.
        var track = Kind == GroundKind.Earth && Width >= 4 && Points.Count > 0
            ? Maths.SmoothStep(0, 1, 1.2f - MathF.Abs(distance + wobble * 0.6f - 0.95f) / 0.3f)
                * Maths.SmoothStep(0, 1, (MathF.Min(Vector2.Distance(at, Points[0]), Vector2.Distance(at, Points[^1])) - 3) / 3)
            : 0;
        ground.Cover(Color.Lerp(Color, new Color(Color.R * 0.93f, Color.G * 0.9f, Color.B * 0.85f), track), Kind, distance - Width * 0.5f + wobble);
    }

    public override bool MayPaint(Vector2 around, float reach) => _line.IsNear(around, Width * 0.5f + GroundPaint.Reach + reach);

    public override float Room(Vector2 at) => _line.Distance(at, Width + 20) - Width * 0.5f;
}

/// <summary>Water within a shore of sand: the sea, a pond.</summary>
public sealed class SeaFeature : LandFeature
{
    public List<Vector2> Points = [];
    public float Depth = 3;

    /// <summary>How wide the sand is.</summary>
    public float Beach = 6;

    /// <summary>From the water's edge to the full depth.</summary>
    public float Slope = 12;

    public Color Sand = new(0.98f, 0.9f, 0.7f);
    public Color WetSand = new(0.88f, 0.77f, 0.55f);

    private LandLine _line = LandLine.Empty;
    private float _level;

    public override void Prepare(Landscape land) => (_line, _level) = (new LandLine(Points, true), land.WaterLevel);

    public override float Shape(Vector2 at, float height)
    {
        // Outside the ground comes down to the beach, inside it goes on to the bottom.
        var distance = _line.Signed(at, MathF.Max(Beach * 2.5f, Slope));
        return distance > 0
            ? Maths.Lerp(_level + 0.06f * distance, height, Maths.SmoothStep(0, 1, (distance - Beach * 0.6f) / (Beach * 1.6f)))
            : _level - Depth * Maths.SmoothStep(0, 1, -distance / MathF.Max(Slope, 0.01f) + 0.06f);
    }

    public override void Paint(Vector2 at, ref GroundPaint ground, float wobble)
    {
        var distance = _line.Signed(at, MathF.Max(Beach * 2.5f, Beach + GroundPaint.Reach * 2)) + wobble * 2;
        var sand = Color.Lerp(WetSand, Sand, Maths.SmoothStep(0, 1, (distance - 0.2f) / 1.6f));
        ground.Cover(sand, GroundKind.Sand, distance - Beach);
    }

    public override bool MayPaint(Vector2 around, float reach) => _line.IsNear(around, Beach + GroundPaint.Reach * 2 + reach);

    public override float Room(Vector2 at) => _line.Signed(at, Beach + 20) - Beach;
}
