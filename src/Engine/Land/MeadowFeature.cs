using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Land;

/// <summary>A part of the land with a meadow of its own: snow, moss, ash. What grows there names it.</summary>
public sealed class MeadowFeature : LandFeature
{
    public string Name = "";

    /// <summary>Its border.</summary>
    public List<Vector2> Points = [];

    public Color Grass = Color.White;
    public Color OtherGrass = Color.White;

    /// <summary>How wide the border is, on which both meadows mix.</summary>
    public float Edge = 3;

    private LandLine _line = LandLine.Empty;

    public override bool HasMeadows => true;

    public override void Prepare(Landscape land) => _line = new LandLine(Points, true);

    public override Color GrassAt(Vector2 at, Color grass, float patches, float wobble)
    {
        var distance = _line.Signed(at, Edge * 2) + (wobble - 0.5f) * Edge * 2;
        return Color.Lerp(grass, Color.Lerp(Grass, OtherGrass, patches), Maths.SmoothStep(0, 1, 0.5f - distance / Edge));
    }

    public override string? MeadowAt(Vector2 at) => _line.Signed(at, Edge) < 0 ? Name : null;
}
