namespace Roded.Procedural.StagedParametric;

/// <summary>One square of a world.</summary>
public class Tile
{
    /// <summary>In tile levels.</summary>
    public int Height;

    /// <summary>The name of its <see cref="TileDefinition"/>.</summary>
    public string Type;
}
