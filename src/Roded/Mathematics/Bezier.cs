/*
 * Blends the points by weights that add up to 1, so t = 0 gives the first point and t = 1 the
 * last.
 */
using Engine.Numbers;

namespace Roded.Mathematics;

/// <summary>Points on curves that are pulled towards their handles. The ratio is not clamped.</summary>
public static class Bezier
{
    public static Vector3 Cubic(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3)
    {
        var u = 1 - t;
        // At t = 0.5 the weights are 1/8, 3/8, 3/8 and 1/8.
        return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
    }

    /// <summary>
    /// The casts choose the Vector3 overload; without them this would call itself endlessly.
    /// </summary>
    public static Vector2 Cubic(float t, Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3)
        => Cubic(t, (Vector3)p0, (Vector3)p1, (Vector3)p2, (Vector3)p3);

    public static Vector3 Quadratic(float t, Vector3 p0, Vector3 p1, Vector3 p2)
    {
        var u = 1 - t;
        return p0 * (u * u) + p1 * (2 * u * t) + p2 * (t * t);
    }

    public static Vector2 Quadratic(float t, Vector2 p0, Vector2 p1, Vector2 p2) 
        => Quadratic(t, (Vector3)p0, (Vector3)p1, (Vector3)p2);
}
