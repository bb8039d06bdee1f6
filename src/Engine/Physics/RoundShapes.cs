using System;
using Engine.Numbers;

namespace Engine.Physics;

/// <summary>Calculates where rays enter spheres and capsules from outside.</summary>
internal static class RoundShapes
{
    public static bool RayBall(Ray ray, Vector3 center, float radius, out float distance)
    {
        var way = ray.Origin - center;
        var along = Vector3.Dot(way, ray.Direction);
        var outside = way.LengthSquared - radius * radius;
        var root = along * along - outside;
        distance = 0;
        if (outside < 0 || along > 0 || root < 0)
        {
            return false;
        }
        distance = -along - MathF.Sqrt(root);
        return true;
    }

    public static bool RayCapsule(Ray ray, Vector3 bottom, Vector3 top, float radius, out float distance)
    {
        distance = 0;
        if (Vector3.Distance(ray.Origin, NearestOnLine(bottom, top, ray.Origin)) < radius)
        {
            return false;
        }
        var axis = top - bottom;
        var length = axis.Length;
        if (length > 1e-6f)
        {
            axis /= length;
            // Seen along the axis, the straight part is a circle.
            Vector3 direction = ray.Direction - axis * Vector3.Dot(ray.Direction, axis);
            Vector3 way = ray.Origin - bottom;
            way -= axis * Vector3.Dot(way, axis);
            float a = direction.LengthSquared, b = Vector3.Dot(way, direction), c = way.LengthSquared - radius * radius;
            var root = b * b - a * c;
            if (a > 1e-12f && root >= 0)
            {
                var at = (-b - MathF.Sqrt(root)) / a;
                var height = Vector3.Dot(ray.At(at) - bottom, axis);
                if (at >= 0 && height >= 0 && height <= length)
                {
                    distance = at;
                    return true;
                }
            }
        }
        var hitsBottom = RayBall(ray, bottom, radius, out var bottomDistance);
        var hitsTop = RayBall(ray, top, radius, out var topDistance);
        distance = hitsBottom && hitsTop ? MathF.Min(bottomDistance, topDistance) : hitsBottom ? bottomDistance : topDistance;
        return hitsBottom || hitsTop;
    }

    public static Vector3 NearestOnLine(Vector3 from, Vector3 to, Vector3 point)
    {
        var line = to - from;
        var squared = line.LengthSquared;
        return squared < 1e-12f ? from : Vector3.Lerp(from, to, Vector3.Dot(point - from, line) / squared);
    }
}
