using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>A shape that can be touched, hit and bumped into. It is where its object is, at any moment.</summary>
public abstract class Collider : SceneComponent
{
    /// <summary>Lets things pass and tells of them.</summary>
    [Authored]
    public bool IsTrigger { get; set; }

    /// <summary>The body it is part of, on its own object or a parent, or null.</summary>
    public RigidBody? Body => GetComponentInParent<RigidBody>();

    public virtual Bounds Bounds => new(Transform.Position, Vector3.Zero);

    /// <summary>The nearest point of the shape; a point inside is its own.</summary>
    public virtual Vector3 ClosestPoint(Vector3 point) => Bounds.ClosestPoint(point);
}

public sealed class BoxCollider : Collider
{
    [Authored]
    public Vector3 Center { get; set; }

    [Authored]
    public Vector3 Size { get; set; } = Vector3.One;
}

public sealed class SphereCollider : Collider
{
    [Authored]
    public Vector3 Center { get; set; }

    [Authored]
    public float Radius { get; set; } = 0.5f;
}

public sealed class CapsuleCollider : Collider
{
    [Authored]
    public Vector3 Center { get; set; }

    [Authored]
    public float Radius { get; set; } = 0.5f;

    /// <summary>From end to end, along y.</summary>
    [Authored]
    public float Height { get; set; } = 2;
}

public sealed class MeshCollider : Collider
{
    [Authored]
    public Mesh? Mesh { get; set; }
}

/// <summary>Flat outlines in the object's x and y, for point and circle tests.</summary>
public sealed class PolygonCollider : SceneComponent
{
    [Authored]
    public List<List<Vector2>> Paths { get; set; } = [];

    public bool Contains(Vector2 worldPoint) => false;

    public Vector2 ClosestPoint(Vector2 worldPoint) => worldPoint;
}
