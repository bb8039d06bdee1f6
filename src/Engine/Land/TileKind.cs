using Engine.Numbers;

namespace Engine.Land;

/// <summary>A kind of tile on a map, and the ground that it becomes.</summary>
public sealed class TileKind
{
    public string Name = "";

    /// <summary>Another name, which maps from other programs use.</summary>
    public string? AlsoCalled;

    /// <summary>On maps of letters.</summary>
    public string? Letter;

    /// <summary>How high it lies, in metres.</summary>
    public float Height;

    /// <summary>How much is left of the waves of open ground. Nobody paves a hump.</summary>
    public float Waves;

    /// <summary>The colour of covered ground; transparent for grass.</summary>
    public Color Color = new(0, 0, 0, 0);

    public GroundKind Kind;

    /// <summary>How much further than its tiles it reaches, in metres: the sand round a pond.</summary>
    public float Rim;

    /// <summary>The colour of a special meadow; transparent for the usual one. Plants that grow there refer to it by the name of the kind.</summary>
    public Color Grass = new(0, 0, 0, 0);
    public Color OtherGrass = new(0, 0, 0, 0);

    internal bool IsCovered => Color.A > 0;

    internal bool IsMeadow => Grass.A > 0;
}
