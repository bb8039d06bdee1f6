/*
 * Answers the physics questions about a box: where a ray enters it, whether a point is inside, how
 * near another shape is, and where its corners and bounds lie. Rays and tested points are taken
 * into the object's local space, where the box lines up with the axes; nearest points and corners
 * are built in the world from its half edges. The transform is read anew on each call, while a new
 * center or size goes through MarkChanged so that the cached bounds are measured again.
 */
using System;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>A box that turns and stretches with its object.</summary>
public sealed class BoxCollider : Collider
{
    private Vector3 _center;
    private Vector3 _size = Vector3.One;

    [Authored]
    public Vector3 Center
    {
        get => _center;
        set
        {
            _center = value;
            MarkChanged();
        }
    }

    [Authored]
    public Vector3 Size
    {
        get => _size;
        set
        {
            _size = value;
            MarkChanged();
        }
    }

    internal override bool RayCast(Ray ray, float furthest, out RayHit hit)
    {
        hit = default;
        ref readonly var inverse = ref Transform.Inverse;
        // The local direction is not normalized, so distances along it stay those of the world ray
        // under any scale.
        Vector3 origin = inverse.Point(ray.Origin) - _center, direction = inverse.Vector(ray.Direction);
        // Starting at furthest makes a box that begins beyond it fail the enter > leave test.
        float enter = float.NegativeInfinity, leave = furthest;
        int side = 0;
        for (var axis = 0; axis < 3; axis++)
        {
            var half = MathF.Abs(_size[axis]) / 2;
            // A ray parallel to this pair of faces never crosses them: it misses if it starts
            // outside them, otherwise the axis sets no limit. This also avoids dividing by almost
            // zero.
            if (MathF.Abs(direction[axis]) < 1e-12f)
            {
                if (MathF.Abs(origin[axis]) > half)
                {
                    return false;
                }
                continue;
            }
            // With the sign of the direction, near is the face met first. For size 2, origin -5
            // and direction 1, near is (-1 + 5) / 1 = 4 and far is 6.
            var towards = MathF.CopySign(half, direction[axis]);
            float near = (-towards - origin[axis]) / direction[axis], far = (towards - origin[axis]) / direction[axis];
            if (near > enter)
            {
                enter = near;
                side = axis;
            }
            leave = MathF.Min(leave, far);
        }
        // Entered before the ray began: it starts inside, or the box lies behind it.
        if (enter < 0 || enter > leave)
        {
            return false;
        }
        ref readonly var world = ref Transform.World;
        // The cross product of a face's two edges stays perpendicular to it even when the box is
        // slanted. Its sign is settled below, against the ray.
        var normal = side switch
        {
            0 => Vector3.Cross(world.Up, world.Forward),
            1 => Vector3.Cross(world.Forward, world.Right),
            _ => Vector3.Cross(world.Right, world.Up),
        };
        hit.Collider = this;
        hit.Distance = enter;
        hit.Point = ray.At(enter);
        hit.Normal = normal.Normalized * (Vector3.Dot(normal, ray.Direction) > 0 ? -1 : 1);
        return true;
    }

    internal override bool Contains(Vector3 point)
    {
        var local = Transform.ToLocal(point) - _center;
        return MathF.Abs(local.X) * 2 <= MathF.Abs(_size.X) && MathF.Abs(local.Y) * 2 <= MathF.Abs(_size.Y) && MathF.Abs(local.Z) * 2 <= MathF.Abs(_size.Z);
    }

    // Most contacts are between boxes and spheres. For these the nearest point is calculated directly.
    internal override bool Nearest(in Convex other, float furthest, out Vector3 nearest, out Vector3 normal, out float distance)
    {
        ref readonly var world = ref Transform.World;
        ReadOnlySpan<Vector3> sides = [world.Right * (_size.X / 2), world.Up * (_size.Y / 2), world.Forward * (_size.Z / 2)];
        // Clamping along each edge separately finds the nearest point only for a ball and edges at
        // right angles; the rest takes the general search.
        if (other.Points.Length != 1 || !AreSquare(sides[0], sides[1]) || !AreSquare(sides[1], sides[2]) || !AreSquare(sides[2], sides[0]))
        {
            return base.Nearest(other, furthest, out nearest, out normal, out distance);
        }
        nearest = world.Point(_center);
        var way = other.Points[0] - nearest;
        foreach (var side in sides)
        {
            // Measured in half edges, so 1 is the face: a half edge of 2 and a point 3 along it
            // give 6 / 4 = 1.5, cut to 1. The lower limit keeps an edge of length zero from
            // dividing by zero.
            nearest += side * Math.Clamp(Vector3.Dot(way, side) / MathF.Max(side.LengthSquared, 1e-12f), -1, 1);
        }
        way = other.Points[0] - nearest;
        normal = way.Normalized;
        distance = way.Length - other.Radius;
        return distance <= furthest;
    }

    internal override ReadOnlySpan<Vector3> GetPart(int part, Span<Vector3> corners, out float radius)
    {
        radius = 0;
        ref readonly var world = ref Transform.World;
        Vector3 center = world.Point(_center), x = world.Right * (_size.X / 2), y = world.Up * (_size.Y / 2), z = world.Forward * (_size.Z / 2);
        for (var i = 0; i < 8; i++)
        {
            // Each bit of i picks one sign: 5 is +x, -y, +z.
            corners[i] = center + ((i & 1) == 0 ? -x : x) + ((i & 2) == 0 ? -y : y) + ((i & 4) == 0 ? -z : z);
        }
        return corners[..8];
    }

    // Turned inside a stretched parent they are not.
    private static bool AreSquare(Vector3 a, Vector3 b)
    {
        var slant = Vector3.Dot(a, b);
        // Compares squares to spare the roots: the cosine may be up to 1e-4. An edge of length
        // zero passes.
        return slant * slant <= 1e-8f * a.LengthSquared * b.LengthSquared;
    }

    protected override Bounds Measure() => new Bounds(_center, _size).Transformed(Transform.World);
}
