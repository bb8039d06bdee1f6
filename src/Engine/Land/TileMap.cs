using Engine.Objects;

namespace Engine.Land;

/// <summary>Says what lies on each square of some land. Whoever draws maps in another way derives from it.</summary>
public abstract class TileMap : DataAsset
{
    /// <summary>Tiles from west to east.</summary>
    public abstract int Width { get; }

    /// <summary>Tiles from south to north.</summary>
    public abstract int Depth { get; }

    /// <summary>Reads or makes the map, on any thread; asked before all else, each time ground is made of it.</summary>
    public virtual void Prepare()
    {
    }

    /// <summary>What <see cref="TileKinds"/> knows by this name lies there; null for what lies round the map.</summary>
    /// <param name="x">From the west.</param>
    /// <param name="y">From the south.</param>
    public abstract string? KindAt(int x, int y);

    /// <summary>In steps, whose height is the land's business.</summary>
    public virtual int HeightAt(int x, int y) => 0;
}
