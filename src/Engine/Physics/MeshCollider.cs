using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>The triangles of a mesh, solid from their front only: ground, ramps, things to paint on.</summary>
public sealed class MeshCollider : Collider
{
    private Mesh? _mesh;

    [Authored]
    public Mesh? Mesh
    {
        get => _mesh;
        set
        {
            _mesh = value;
            MarkChanged();
        }
    }

    /// <summary>The triangles, sorted for searching; rebuilt when the mesh has changed. Null without a mesh.</summary>
    internal TriangleTree? Triangles => Alive(_mesh) ? TriangleTree.Of(_mesh) : null;

    internal override bool RayCast(Ray ray, float furthest, out RayHit hit)
    {
        hit = default;
        if (Triangles is not { } triangles)
        {
            return false;
        }
        ref readonly var inverse = ref Transform.Inverse;
        // The local direction keeps its length, so that distances stay those of the world.
        if (!triangles.RayCast(inverse.Point(ray.Origin), inverse.Vector(ray.Direction), furthest, Transform.World.Determinant < 0,
            out var triangle, out var distance, out var u, out var v))
        {
            return false;
        }
        Span<Vector3> corners = stackalloc Vector3[3];
        GetPart(triangle, corners, out _);
        var normal = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]).Normalized;
        hit.Collider = this;
        hit.Distance = distance;
        hit.Point = ray.At(distance);
        hit.Normal = Vector3.Dot(normal, ray.Direction) > 0 ? -normal : normal;
        hit.TexCoord = triangles.TexCoordAt(triangle, 0, u, v);
        hit.TexCoord2 = triangles.TexCoordAt(triangle, 1, u, v);
        return true;
    }

    internal override bool Contains(Vector3 point) => false;

    internal override void FindParts(Bounds around, List<int> parts) => Triangles?.Find(around.Transformed(Transform.Inverse), parts);

    internal override ReadOnlySpan<Vector3> GetPart(int part, Span<Vector3> corners, out float radius)
    {
        radius = 0;
        Triangles!.GetCorners(part, corners);
        for (var i = 0; i < 3; i++)
        {
            corners[i] = Transform.ToWorld(corners[i]);
        }
        return corners[..3];
    }

    protected override Bounds Measure()
        => Alive(_mesh) ? _mesh.Bounds.Transformed(Transform.World) : new Bounds(Transform.Position, Vector3.Zero);
}
