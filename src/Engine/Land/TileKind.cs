using Engine.Numbers;

namespace Engine.Land;

/// <summary>What a tile of a map can be, and what becomes of it on the ground.</summary>
public sealed class TileKind
{
    public string Name = "";

    /// <summary>What maps that were drawn elsewhere call it.</summary>
    public string? AlsoCalled;

    /// <summary>On maps of letters.</summary>
    public string? Letter;

    /// <summary>How high it lies, in metres.</summary>
    public float Height;

    /// <summary>How much is left of the waves of open ground. Nobody paves a hump.</summary>
    public float Waves;

    /// <summary>Of what covers it; none where grass grows.</summary>
    public Color Color = new(0, 0, 0, 0);

    public GroundKind Kind;

    /// <summary>How much further than its tiles it reaches, in metres: the sand round a pond.</summary>
    public float Rim;

    /// <summary>A meadow of its own; none for the one that all of the land has. What grows there calls it by the kind's name.</summary>
    public Color Grass = new(0, 0, 0, 0);
    public Color OtherGrass = new(0, 0, 0, 0);

    internal bool IsCovered => Color.A > 0;

    internal bool IsMeadow => Grass.A > 0;
}
