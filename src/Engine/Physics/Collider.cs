using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>How slippery and how bouncy a surface is.</summary>
public sealed class PhysicsSurface : DataAsset
{
    [Authored]
    public float Friction { get; set; } = 0.5f;

    /// <summary>0 stops dead, 1 jumps back as high as it fell.</summary>
    [Authored]
    public float Bounciness { get; set; }
}

/// <summary>A shape that can be touched, hit and bumped into. It is where its object is, at any moment.</summary>
public abstract class Collider : SceneComponent
{
    private bool _isTrigger;
    private Bounds _bounds;
    private bool _isStale = true;
    private Action<Transform>? _onTransformMoved;

    /// <summary>Lets things pass and tells of them.</summary>
    [Authored]
    public bool IsTrigger
    {
        get => _isTrigger;
        set
        {
            _isTrigger = value;
            MarkChanged();
        }
    }

    /// <summary>How it slides and bounces; null for the usual way.</summary>
    [Authored]
    public PhysicsSurface? Surface { get; set; }

    /// <summary>The body it is part of, on its own object or a parent, or null.</summary>
    [AliveOrNull]
    public RigidBody? Body => GetComponentInParent<RigidBody>(includeInactive: true);

    public Bounds Bounds
    {
        get
        {
            Refresh();
            return _bounds;
        }
    }

    // Where it stands in the set of all colliders; -1 when it is switched off.
    internal int TreeLeaf { get; set; } = -1;
    internal bool IsListedAsMoved { get; set; }

    /// <summary>Rises with each change of the shape or place.</summary>
    internal int Version { get; private set; }

    /// <summary>Rises only with changes of the shape.</summary>
    internal int ShapeVersion { get; private set; }

    /// <summary>Was moved since it was switched on, so that triggers care for it.</summary>
    internal bool HasMoved { get; private set; }

    /// <summary>The body as it was when the collider last changed.</summary>
    internal RigidBody? KnownBody { get; set; }

    /// <summary>The version of all parents and components for which that was found.</summary>
    internal int BodyKnownSince { get; set; } = -1;

    /// <summary>The version for which <see cref="Touching"/> last looked around it.</summary>
    internal int TouchedVersion { get; set; } = -1;

    /// <summary>The collider has changed since the last step, and may touch others now.</summary>
    internal bool IsListedAsToucher { get; set; }

    internal List<TouchPair> Pairs { get; } = [];

    /// <summary>The nearest point of the shape; a point inside is its own.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        Span<Vector3> at = [point];
        return Contains(point) ? point : Nearest(new Convex(at, 0), out var nearest, out _) ? nearest : point;
    }

    /// <summary>The point at which a ray enters from outside.</summary>
    internal abstract bool RayCast(Ray ray, float furthest, out RayHit hit);

    /// <summary>Whether a point is inside. A mesh has no inside.</summary>
    internal abstract bool Contains(Vector3 point);

    /// <summary>The parts of the shape that may touch a box: one, but for meshes.</summary>
    internal virtual void FindParts(Bounds around, List<int> parts) => parts.Add(0);

    /// <summary>The corners of a part in the world, and the radius of its skin.</summary>
    internal abstract ReadOnlySpan<Vector3> GetPart(int part, Span<Vector3> corners, out float radius);

    /// <summary>The way between this shape and another; false when this one has nothing near it.</summary>
    internal bool Nearest(in Convex other, out Vector3 nearest, out float distance) => Nearest(other, float.PositiveInfinity, out nearest, out _, out distance);

    /// <summary>The same up to a distance.</summary>
    internal virtual bool Nearest(in Convex other, float furthest, out Vector3 nearest, out Vector3 normal, out float distance)
    {
        nearest = normal = Vector3.Zero;
        distance = float.PositiveInfinity;
        var around = AroundOf(other);
        if (furthest < float.PositiveInfinity)
        {
            around.Expand(furthest * 2);
        }
        else
        {
            around.Encapsulate(Bounds);
        }
        Span<Vector3> corners = stackalloc Vector3[8];
        var parts = PhysicsWorld.BorrowParts();
        FindParts(around, parts);
        foreach (var part in parts)
        {
            var own = new Convex(GetPart(part, corners, out var radius), radius);
            var gap = Convex.Distance(other, own, Vector3.Zero, out var onOther, out var onOwn);
            if (gap < distance)
            {
                distance = gap;
                normal = (onOther - onOwn).Normalized;
                nearest = onOwn + normal * radius;
            }
        }
        PhysicsWorld.ReturnParts(parts);
        return distance <= furthest;
    }

    internal static Bounds AroundOf(in Convex shape)
    {
        Vector3 min = shape.Points[0], max = min;
        foreach (var point in shape.Points)
        {
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
        var bounds = Bounds.FromCorners(min, max);
        bounds.Expand(shape.Radius * 2);
        return bounds;
    }

    protected abstract Bounds Measure();

    /// <summary>Its shape, its place or the body it belongs to is another now.</summary>
    internal void MarkChanged()
    {
        ShapeVersion++;
        MarkMoved();
    }

    protected internal override void OnEnabled()
    {
        HasMoved = false;
        _isStale = true;
        ColliderSet.Add(this);
        Body?.IsChanged = true;
        Transform.Moved += _onTransformMoved ??= OnTransformMoved;
    }

    protected internal override void OnDisabled()
    {
        Transform.Moved -= _onTransformMoved;
        ColliderSet.Remove(this);
    }

    private void OnTransformMoved(Transform transform)
    {
        HasMoved = true;
        MarkMoved();
    }

    private void MarkMoved()
    {
        _isStale = true;
        Version++;
        if (TreeLeaf >= 0)
        {
            ColliderSet.OnMoved(this);
        }
    }

    private void Refresh()
    {
        if (_isStale || TreeLeaf < 0)
        {
            // Measuring reads the place in the world, which makes the transform tell of its next move.
            _bounds = Measure();
            _isStale = false;
        }
    }
}
