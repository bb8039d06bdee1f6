using Engine.Numbers;

namespace Roded.Mathematics;

/// <summary>The two axes that stay when a point is laid flat.</summary>
public enum PlaneType
{
    Xy = 0,
    Yz = 1,
    Xz = 2,
}

/// <summary>Lays points flat along an axis.</summary>
public static class Plane
{
    public static Vector2 ToVector2(Vector3 vector, PlaneType plane) => plane switch
    {
        PlaneType.Xy => new Vector2(vector.X, vector.Y),
        PlaneType.Yz => new Vector2(vector.Y, vector.Z),
        PlaneType.Xz => new Vector2(vector.X, vector.Z),
        _ => Vector2.Zero,
    };
}
