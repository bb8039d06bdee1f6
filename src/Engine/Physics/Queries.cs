using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Physics;

/// <summary>The first point at which a ray or a cast has hit a collider.</summary>
public struct RayHit
{
    public Collider Collider;
    public Vector3 Point;
    public Vector3 Normal;
    public float Distance;

    /// <summary>The texture coordinates there, first and second set; only on mesh colliders.</summary>
    public Vector2 TexCoord;
    public Vector2 TexCoord2;
}

/// <summary>
/// Asks the colliders where they are now, triggers included. Each question writes its answers into the caller's buffer,
/// the nearest first and the older collider first among equals, and returns how many there were room for.
/// </summary>
public static class Queries
{
    public const int AllLayers = -1;

    private static readonly List<Collider> s_found = [];
    private static readonly List<RayHit> s_hits = [];

    /// <summary>A ray that starts inside a collider does not report it.</summary>
    public static int Ray(Ray ray, Span<RayHit> hits, float furthest = float.PositiveInfinity, int layers = AllLayers)
    {
        Find(ray, furthest, 0);
        foreach (var collider in s_found)
        {
            if (Counts(collider, layers) && collider.RayCast(ray, furthest, out var hit))
            {
                s_hits.Add(hit);
            }
        }
        return Answer(hits);
    }

    /// <summary>The nearest hit alone.</summary>
    public static bool Ray(Ray ray, out RayHit hit, float furthest = float.PositiveInfinity, int layers = AllLayers)
    {
        hit = default;
        Find(ray, furthest, 0);
        var hasHit = false;
        foreach (var collider in s_found)
        {
            if (Counts(collider, layers) && collider.RayCast(ray, furthest, out var next) && (!hasHit || IsBefore(next, hit)))
            {
                hit = next;
                furthest = next.Distance;
                hasHit = true;
            }
        }
        s_found.Clear();
        return hasHit;
    }

    /// <summary>Colliders that touch the sphere at its start are reported with distance 0.</summary>
    public static int SphereCast(Ray ray, float radius, Span<RayHit> hits, float furthest = float.PositiveInfinity, int layers = AllLayers)
        => Cast([ray.Origin], radius, ray, radius, hits, furthest, layers);

    /// <summary>The same for a capsule, given by the middles of its two round ends.</summary>
    public static int CapsuleCast(Vector3 bottom, Vector3 top, float radius, Vector3 direction, Span<RayHit> hits,
        float furthest = float.PositiveInfinity, int layers = AllLayers)
        => Cast([bottom, top], radius, new Ray((bottom + top) * 0.5f, direction), radius + Vector3.Distance(bottom, top) / 2, hits, furthest, layers);

    public static int OverlapSphere(Vector3 center, float radius, Span<Collider> found, int layers = AllLayers)
        => Overlap(new Convex([center], radius), found, layers);

    public static int OverlapBox(Vector3 center, Vector3 halfSize, Quaternion rotation, Span<Collider> found, int layers = AllLayers)
    {
        Span<Vector3> corners = stackalloc Vector3[8];
        for (var i = 0; i < 8; i++)
        {
            var corner = new Vector3((i & 1) == 0 ? -halfSize.X : halfSize.X, (i & 2) == 0 ? -halfSize.Y : halfSize.Y, (i & 4) == 0 ? -halfSize.Z : halfSize.Z);
            corners[i] = center + rotation * corner;
        }
        return Overlap(new Convex(corners, 0), found, layers);
    }

    private static int Cast(ReadOnlySpan<Vector3> points, float radius, Ray ray, float reach, Span<RayHit> hits, float furthest, int layers)
    {
        var moving = new Convex(points, radius);
        Span<Vector3> corners = stackalloc Vector3[8];
        Find(ray, furthest, reach);
        foreach (var collider in s_found)
        {
            if (!Counts(collider, layers))
            {
                continue;
            }
            var hit = new RayHit { Distance = float.PositiveInfinity };
            var parts = PhysicsWorld.BorrowParts();
            collider.FindParts(SweptBounds(moving, ray.Direction, MathF.Min(furthest, ReachOf(collider, ray))), parts);
            foreach (var part in parts)
            {
                var still = new Convex(collider.GetPart(part, corners, out var skin), skin);
                if (Convex.Sweep(moving, ray.Direction, MathF.Min(furthest, hit.Distance), still, out var distance, out var point, out var normal)
                    && distance < hit.Distance)
                {
                    hit = new RayHit { Collider = collider, Distance = distance, Point = point, Normal = normal };
                }
            }
            PhysicsWorld.ReturnParts(parts);
            if (hit.Distance < float.PositiveInfinity)
            {
                s_hits.Add(hit);
            }
        }
        return Answer(hits);
    }

    private static int Overlap(in Convex shape, Span<Collider> found, int layers)
    {
        ColliderSet.Sync();
        s_found.Clear();
        ColliderSet.Tree.Find(Collider.AroundOf(shape), s_found);
        s_found.Sort(static (a, b) => a.InstanceId.CompareTo(b.InstanceId));
        var count = 0;
        foreach (var collider in s_found)
        {
            if (count < found.Length && Counts(collider, layers) && collider.Nearest(shape, 0, out _, out _, out _))
            {
                found[count++] = collider;
            }
        }
        s_found.Clear();
        return count;
    }

    private static void Find(Ray ray, float furthest, float radius)
    {
        ColliderSet.Sync();
        s_found.Clear();
        s_hits.Clear();
        ColliderSet.Tree.Find(ray, furthest, radius, s_found);
    }

    private static bool Counts(Collider collider, int layers) => !collider.IsMissing && (layers >> collider.SceneObject.Layer & 1) != 0;

    private static bool IsBefore(in RayHit a, in RayHit b)
        => a.Distance < b.Distance || (a.Distance == b.Distance && a.Collider.InstanceId < b.Collider.InstanceId);

    private static int Answer(Span<RayHit> hits)
    {
        s_hits.Sort(static (a, b) => IsBefore(a, b) ? -1 : IsBefore(b, a) ? 1 : 0);
        var count = Math.Min(hits.Length, s_hits.Count);
        for (var i = 0; i < count; i++)
        {
            hits[i] = s_hits[i];
        }
        s_hits.Clear();
        s_found.Clear();
        return count;
    }

    // An endless cast only needs to look as far as the collider reaches.
    private static float ReachOf(Collider collider, Ray ray)
        => Vector3.Distance(collider.Bounds.Center, ray.Origin) + collider.Bounds.Extents.Length;

    private static Bounds SweptBounds(in Convex shape, Vector3 direction, float length)
    {
        var bounds = Collider.AroundOf(shape);
        var end = bounds;
        end.Center += direction * length;
        bounds.Encapsulate(end);
        return bounds;
    }
}
