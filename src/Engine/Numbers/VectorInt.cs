namespace Engine.Numbers;

/// <summary>A cell of a flat grid, or a size in whole units.</summary>
public record struct Vector2Int(int X, int Y)
{
    public static implicit operator Vector2(Vector2Int v) => new(v.X, v.Y);
}

/// <summary>A cell of a grid in space.</summary>
public record struct Vector3Int(int X, int Y, int Z)
{
    public static implicit operator Vector3(Vector3Int v) => new(v.X, v.Y, v.Z);
}
