using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Land;

/// <summary>
/// A part of the land with its own kind of meadow: snow, moss, ash, or a strip of tall flowers between two lawns. Plants
/// that grow there refer to it by its name.
/// </summary>
public sealed class MeadowFeature : LandFeature
{
    public string Name = "";

    /// <summary>Its border, or the line along which it lies if it has a width.</summary>
    public List<Vector2> Points = [];

    /// <summary>The width of a strip, in metres.</summary>
    public float Width;

    /// <summary>How far the ground rises to the middle of a strip.</summary>
    public float Height;

    public Color Grass = Color.White;
    public Color OtherGrass = Color.White;

    /// <summary>How wide the border is, on which both meadows mix.</summary>
    public float Edge = 3;

    private LandLine _line = LandLine.Empty;

    public override bool HasMeadows => true;

    public override void Prepare(Landscape land) => _line = new LandLine(Points, isClosed: Width == 0);

    public override float Shape(Vector2 at, float height) => Height == 0 ? height : height + Height * Maths.SmoothStep(0, 1, -DistanceTo(at, Edge) / (Width * 0.5f));

    public override Color GrassAt(Vector2 at, Color grass, float patches, float wobble)
    {
        var distance = DistanceTo(at, Edge * 2) + (wobble - 0.5f) * Edge * 2;
        return Color.Lerp(grass, Color.Lerp(Grass, OtherGrass, patches), Maths.SmoothStep(0, 1, 0.5f - distance / Edge));
    }

    public override string? MeadowAt(Vector2 at) => DistanceTo(at, Edge) < 0 ? Name : null;

    /// <summary>Below 0 inside; exact up to the reach.</summary>
    internal float DistanceTo(Vector2 at, float reach) => _line.Signed(at, reach + Width * 0.5f) - Width * 0.5f;
}
