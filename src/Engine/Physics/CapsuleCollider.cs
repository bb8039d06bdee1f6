/*
 * Treats a capsule as a line with a radius around it. GetLine works that line out in the world
 * from the current transform, and the ray test, point test, corners and bounds all start from it,
 * so a change to how scale is applied belongs there alone.
 */
using System;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>A pill that stands along its object's y.</summary>
public sealed class CapsuleCollider : RoundCollider
{
    private float _height = 2;

    /// <summary>From end to end.</summary>
    [Authored]
    public float Height
    {
        get => _height;
        set
        {
            _height = value;
            MarkChanged();
        }
    }

    internal override bool RayCast(Ray ray, float furthest, out RayHit hit)
    {
        hit = default;
        var (bottom, top, radius) = GetLine();
        if (!RoundShapes.RayCapsule(ray, bottom, top, radius, out var distance) || distance > furthest)
        {
            return false;
        }
        hit.Collider = this;
        hit.Distance = distance;
        hit.Point = ray.At(distance);
        // The normal points away from the nearest point of the middle line, which suits both the
        // straight wall and the round ends.
        hit.Normal = (hit.Point - RoundShapes.NearestOnLine(bottom, top, hit.Point)).Normalized;
        return true;
    }

    internal override bool Contains(Vector3 point)
    {
        var (bottom, top, radius) = GetLine();
        return Vector3.Distance(point, RoundShapes.NearestOnLine(bottom, top, point)) <= radius;
    }

    internal override ReadOnlySpan<Vector3> GetPart(int part, Span<Vector3> corners, out float radius)
    {
        (corners[0], corners[1], radius) = GetLine();
        return corners[..2];
    }

    /// <summary>The middles of its two round ends in the world, and their radius.</summary>
    internal (Vector3 Bottom, Vector3 Top, float Radius) GetLine()
    {
        var scale = Transform.LossyScale;
        var radius = Radius * MathF.Max(MathF.Abs(scale.X), MathF.Abs(scale.Z));
        // The round ends are part of the height: height 2 and radius 0.5 at scale 1 give a half
        // line of 0.5. A radius above half the height leaves a line of length zero, a ball.
        var half = Transform.Up * MathF.Max(0, _height * MathF.Abs(scale.Y) / 2 - radius);
        var center = Transform.ToWorld(Center);
        return (center - half, center + half, radius);
    }

    protected override Bounds Measure()
    {
        var (bottom, top, radius) = GetLine();
        // Min and Max are needed because the bottom lies above the top when the object is upside
        // down.
        var bounds = Bounds.FromCorners(Vector3.Min(bottom, top), Vector3.Max(bottom, top));
        bounds.Expand(radius * 2);
        return bounds;
    }
}
