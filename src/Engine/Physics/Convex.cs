using System;
using Engine.Numbers;

namespace Engine.Physics;

/// <summary>
/// A shape with a round skin: the hull of a few points, and everything within a radius of it. A ball is one point,
/// a capsule two, a triangle three, a box eight.
/// </summary>
internal readonly ref struct Convex(ReadOnlySpan<Vector3> points, float radius)
{
    private const int Steps = 32;

    public readonly ReadOnlySpan<Vector3> Points = points;
    public readonly float Radius = radius;

    public Vector3 Center
    {
        get
        {
            var sum = Vector3.Zero;
            foreach (var point in Points)
            {
                sum += point;
            }
            return sum / Points.Length;
        }
    }

    /// <summary>
    /// How far apart two shapes are, skins included: below zero when they overlap. The points are the nearest ones
    /// of the two hulls, without skin.
    /// </summary>
    public static float Distance(in Convex a, in Convex b, Vector3 shiftA, out Vector3 onA, out Vector3 onB)
    {
        // Walks towards the point of all differences between the two that is nearest to zero.
        Span<Vector3> simplex = stackalloc Vector3[4], pointsA = stackalloc Vector3[4], pointsB = stackalloc Vector3[4];
        Span<float> weights = stackalloc float[4];
        var count = 1;
        simplex[0] = a.Points[0] + shiftA - b.Points[0];
        pointsA[0] = a.Points[0] + shiftA;
        pointsB[0] = b.Points[0];
        weights[0] = 1;
        var nearest = simplex[0];

        for (var step = 0; step < Steps; step++)
        {
            var squared = nearest.LengthSquared;
            if (squared < 1e-12f)
            {
                break;
            }
            Vector3 cornerA = Furthest(a.Points, -nearest) + shiftA, cornerB = Furthest(b.Points, nearest);
            var corner = cornerA - cornerB;
            if (squared - Vector3.Dot(nearest, corner) <= 1e-6f * squared + 1e-12f)
            {
                break;
            }
            simplex[count] = corner;
            pointsA[count] = cornerA;
            pointsB[count] = cornerB;
            count++;
            nearest = Simplex.Nearest(simplex, pointsA, pointsB, weights, ref count);
            if (count == 4)
            {
                nearest = Vector3.Zero;
                break;
            }
        }

        onA = onB = Vector3.Zero;
        for (var i = 0; i < count; i++)
        {
            onA += pointsA[i] * weights[i];
            onB += pointsB[i] * weights[i];
        }
        return nearest.Length - a.Radius - b.Radius;
    }

    /// <summary>How far a shape can move before it touches another. False when it never does.</summary>
    public static bool Sweep(in Convex moving, Vector3 direction, float furthest, in Convex still,
        out float distance, out Vector3 point, out Vector3 normal)
    {
        const float touching = 1e-3f;
        distance = 0;
        point = normal = Vector3.Zero;
        for (var step = 0; step < Steps * 2; step++)
        {
            var gap = Distance(moving, still, direction * distance, out var onMoving, out var onStill);
            var way = onMoving - onStill;
            if (gap <= touching)
            {
                normal = way.LengthSquared > 1e-10f && distance > 0 ? way.Normalized : -direction;
                point = onStill + normal * still.Radius;
                return true;
            }
            // The gap closes at most as fast as the way between the two nearest points allows.
            var speed = -Vector3.Dot(way.Normalized, direction);
            if (speed <= 1e-5f)
            {
                return false;
            }
            distance += MathF.Max(gap / speed, touching * 0.5f);
            if (distance > furthest)
            {
                return false;
            }
        }
        return false;
    }

    private static Vector3 Furthest(ReadOnlySpan<Vector3> points, Vector3 direction)
    {
        var best = points[0];
        var reach = Vector3.Dot(best, direction);
        for (var i = 1; i < points.Length; i++)
        {
            var other = Vector3.Dot(points[i], direction);
            if (other > reach)
            {
                reach = other;
                best = points[i];
            }
        }
        return best;
    }
}
