using Engine.Numbers;

namespace Roded.Mathematics;

/// <summary>Flat triangles with their corners counter-clockwise.</summary>
public static class Triangle
{
    /// <summary>The edges count as inside.</summary>
    public static bool IsInside(Vector2 a, Vector2 b, Vector2 c, Vector2 point)
        => Cross(c - b, point - b) >= 0 && Cross(b - a, point - a) >= 0 && Cross(a - c, point - c) >= 0;

    /// <summary>Every point is as likely as any other.</summary>
    public static Vector2 GetRandomPoint(Vector2 a, Vector2 b, Vector2 c)
    {
        float r1 = SharedRandom.Value, r2 = SharedRandom.Value;
        if (r1 + r2 >= 1)
        {
            r1 = 1 - r1;
            r2 = 1 - r2;
        }
        return a + (b - a) * r1 + (c - a) * r2;
    }

    internal static float Cross(Vector2 u, Vector2 v) => u.X * v.Y - u.Y * v.X;
}
