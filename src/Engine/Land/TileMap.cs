using Engine.Objects;

namespace Engine.Land;

/// <summary>The base of maps that define the kind of ground on each square.</summary>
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

    /// <summary>The kind of ground on a square, as a name in <see cref="TileKinds"/>; null outside the map.</summary>
    /// <param name="x">Counted from the west.</param>
    /// <param name="y">Counted from the south.</param>
    public abstract string? KindAt(int x, int y);

    /// <summary>Counted in steps; the landscape defines their height.</summary>
    public virtual int HeightAt(int x, int y) => 0;
}
