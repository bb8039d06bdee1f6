/*
 * Answers ray, containment and touch queries for a ball, working in world space from the
 * transformed center and WorldRadius, so that all of them agree on its size.
 */
using System;
using Engine.Numbers;

namespace Engine.Physics;

/// <summary>A ball; its object's largest stretch makes it larger.</summary>
public sealed class SphereCollider : RoundCollider
{
    internal float WorldRadius
    {
        get
        {
            var scale = Transform.LossyScale;
            // A mirrored scale still gives a positive radius: 0.5 with scale (1, -3, 2) becomes
            // 1.5.
            return Radius * MathF.Max(MathF.Abs(scale.X), MathF.Max(MathF.Abs(scale.Y), MathF.Abs(scale.Z)));
        }
    }

    internal override bool RayCast(Ray ray, float furthest, out RayHit hit)
    {
        hit = default;
        var center = Transform.ToWorld(Center);
        if (!RoundShapes.RayBall(ray, center, WorldRadius, out var distance) || distance > furthest)
        {
            return false;
        }
        hit.Collider = this;
        hit.Distance = distance;
        hit.Point = ray.At(distance);
        hit.Normal = (hit.Point - center).Normalized;
        return true;
    }

    internal override bool Contains(Vector3 point) => Vector3.Distance(point, Transform.ToWorld(Center)) <= WorldRadius;

    internal override ReadOnlySpan<Vector3> GetPart(int part, Span<Vector3> corners, out float radius)
    {
        // A ball is a single point with a radius around it. The result is a slice of the caller's
        // buffer, which needs room for one corner.
        radius = WorldRadius;
        corners[0] = Transform.ToWorld(Center);
        return corners[..1];
    }

    protected override Bounds Measure() => new(Transform.ToWorld(Center), Vector3.One * (WorldRadius * 2));
}
