using System;
using System.Collections.Generic;
using Engine.Numbers;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine.Physics;

/// <summary>Makes the simulation's shapes from our colliders.</summary>
internal static class ShapeMaker
{
    /// <summary>Adds a collider as it stands now, seen from a body's place and turn.</summary>
    public static void AddTo(List<RigidBodyShape> shapes, Collider collider, Vector3 position, Quaternion rotation)
    {
        var back = rotation.Inverse;
        Vector3 Local(Vector3 world) => back * (world - position);
        switch (collider)
        {
            case BoxCollider box:
                var scale = box.Transform.LossyScale;
                var size = new Vector3(MathF.Abs(box.Size.X * scale.X), MathF.Abs(box.Size.Y * scale.Y), MathF.Abs(box.Size.Z * scale.Z));
                size = Vector3.Max(size, Vector3.One * 0.01f);
                shapes.Add(Placed(new BoxShape(size.X, size.Y, size.Z), Local(box.Transform.ToWorld(box.Center)), back * box.Transform.Rotation));
                break;
            case SphereCollider sphere:
                shapes.Add(Placed(new SphereShape(MathF.Max(sphere.WorldRadius, 0.005f)), Local(sphere.Transform.ToWorld(sphere.Center)), Quaternion.Identity));
                break;
            case CapsuleCollider capsule:
                var (bottom, top, radius) = capsule.GetLine();
                shapes.Add(Placed(new CapsuleShape(MathF.Max(radius, 0.005f), Vector3.Distance(bottom, top)), Local((bottom + top) * 0.5f), back * capsule.Transform.Rotation));
                break;
            case MeshCollider mesh:
                AddTriangles(shapes, mesh, mesh.Bounds, Local);
                break;
        }
    }

    /// <summary>Adds the triangles of a mesh that may touch a box.</summary>
    public static void AddTriangles(List<RigidBodyShape> shapes, MeshCollider mesh, Bounds around, Func<Vector3, Vector3> toLocal)
    {
        var parts = new List<int>();
        mesh.FindParts(around, parts);
        var triangles = new List<JTriangle>(parts.Count);
        Span<Vector3> corners = stackalloc Vector3[3];
        foreach (var part in parts)
        {
            mesh.GetPart(part, corners, out _);
            // Slivers have no side to push from.
            if (Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]).LengthSquared > 1e-9f)
            {
                triangles.Add(new JTriangle(SimulatedBody.To(toLocal(corners[0])), SimulatedBody.To(toLocal(corners[1])), SimulatedBody.To(toLocal(corners[2]))));
            }
        }
        if (triangles.Count > 0)
        {
            shapes.AddRange(TriangleShape.CreateAllShapes(new TriangleMesh(triangles, true)));
        }
    }

    public static void SetSurface(Jitter2.Dynamics.RigidBody body, Collider collider)
    {
        body.Friction = Alive(collider.Surface) ? collider.Surface.Friction : 0.5f;
        body.Restitution = Alive(collider.Surface) ? collider.Surface.Bounciness : 0;
    }

    private static RigidBodyShape Placed(RigidBodyShape shape, Vector3 position, Quaternion rotation)
        => position == Vector3.Zero && rotation == Quaternion.Identity
            ? shape
            : new TransformedShape(shape, SimulatedBody.To(position), JMatrix.CreateFromQuaternion(new JQuaternion(rotation.X, rotation.Y, rotation.Z, rotation.W)));
}
