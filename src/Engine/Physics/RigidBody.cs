using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>The effect of a force on a body.</summary>
public enum ForceMode
{
    /// <summary>A push for the length of a physics step; heavy things feel it less.</summary>
    Force,

    /// <summary>The same without regard to the mass of the body.</summary>
    Acceleration,

    /// <summary>A blow; heavy things feel it less.</summary>
    Impulse,

    /// <summary>The same without regard to the mass of the body.</summary>
    VelocityChange,
}

/// <summary>Directions a body must not move along or turn around.</summary>
[Flags]
public enum Axes
{
    None = 0,
    X = 1,
    Y = 2,
    Z = 4,
    All = 7,
}

/// <summary>
/// Lets an object roll, fall and be pushed, with all colliders below it. A kinematic one goes where code puts it
/// and pushes others out of its way.
/// </summary>
public sealed class RigidBody : SceneComponent
{
    private float _mass = 1;
    private bool _isKinematic;
    private bool _usesGravity = true;
    private bool _detectsCollisions = true;
    private float _drag;
    private float _angularDrag = 0.05f;
    private Axes _frozenPosition;
    private Axes _frozenRotation;
    private Vector3 _velocity;
    private Vector3 _angularVelocity;

    [Authored]
    public float Mass
    {
        get => _mass;
        set => Set(ref _mass, MathF.Max(value, 0.001f));
    }

    [Authored]
    public bool IsKinematic
    {
        get => _isKinematic;
        set => Set(ref _isKinematic, value);
    }

    [Authored]
    public bool UsesGravity
    {
        get => _usesGravity;
        set => Set(ref _usesGravity, value);
    }

    /// <summary>Whether others feel it. Its triggers and rays work on.</summary>
    [Authored]
    public bool DetectsCollisions
    {
        get => _detectsCollisions;
        set => Set(ref _detectsCollisions, value);
    }

    /// <summary>How fast it loses speed by itself; 0 never.</summary>
    [Authored]
    public float Drag
    {
        get => _drag;
        set => Set(ref _drag, value);
    }

    [Authored]
    public float AngularDrag
    {
        get => _angularDrag;
        set => Set(ref _angularDrag, value);
    }

    [Authored]
    public Axes FrozenPosition
    {
        get => _frozenPosition;
        set => Set(ref _frozenPosition, value);
    }

    [Authored]
    public Axes FrozenRotation
    {
        get => _frozenRotation;
        set => Set(ref _frozenRotation, value);
    }

    /// <summary>Metres a second. A kinematic body has the one it is really moved with.</summary>
    public Vector3 Velocity
    {
        get => Simulated is { } body ? body.Velocity : _velocity;
        set
        {
            _velocity = value;
            if (Simulated is { } body)
            {
                body.Velocity = value;
            }
        }
    }

    /// <summary>Degrees a second around each axis.</summary>
    public Vector3 AngularVelocity
    {
        get => Simulated is { } body ? body.AngularVelocity : _angularVelocity;
        set
        {
            _angularVelocity = value;
            if (Simulated is { } body)
            {
                body.AngularVelocity = value;
            }
        }
    }

    internal SimulatedBody? Simulated { get; private set; }

    /// <summary>A property that the simulation copies has changed, or a collider has come.</summary>
    internal bool IsChanged { get; set; }

    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force) => Simulated?.Push(force, mode);

    /// <summary>The same at a place in the world; beside its middle it turns it too.</summary>
    public void AddForceAt(Vector3 force, Vector3 place, ForceMode mode = ForceMode.Force) => Simulated?.Push(force, mode, place);

    /// <summary>Throws it away from a place, the harder the nearer.</summary>
    /// <param name="radius">From so many metres on it feels nothing.</param>
    /// <param name="below">From how far below the place the blast seems to come, which lifts the body.</param>
    public void AddBlast(float strength, Vector3 from, float radius, float below = 0, ForceMode mode = ForceMode.Impulse)
    {
        var place = Transform.Position;
        var nearness = Maths.Clamp01(1 - Vector3.Distance(place, from) / MathF.Max(radius, 0.01f));
        AddForce((place - from + Vector3.Up * below).Normalized * (strength * nearness), mode);
    }

    /// <summary>Moves it so that others feel the push, at the next physics step.</summary>
    public void MovePosition(Vector3 position) => Transform.Position = position;

    public void MoveRotation(Quaternion rotation) => Transform.Rotation = rotation;

    public void Sleep() => Simulated?.SetAwake(false);

    /// <summary>The solid colliders that are part of this body and no other.</summary>
    internal List<Collider> FindColliders()
    {
        var colliders = GetComponentsInChildren<Collider>();
        colliders.RemoveAll(collider => collider.IsTrigger || !collider.ComponentEnabled || collider.Body != this);
        return colliders;
    }

    protected internal override void OnEnabled()
    {
        Simulated = new SimulatedBody(this) { Velocity = _velocity, AngularVelocity = _angularVelocity };
        TellColliders();
    }

    protected internal override void OnDisabled()
    {
        _velocity = Velocity;
        _angularVelocity = AngularVelocity;
        Simulated?.Remove();
        Simulated = null;
        TellColliders();
    }

    private void TellColliders()
    {
        foreach (var collider in GetComponentsInChildren<Collider>())
        {
            collider.MarkChanged();
        }
    }

    private void Set<T>(ref T field, T value)
    {
        IsChanged |= !EqualityComparer<T>.Default.Equals(field, value);
        field = value;
    }
}
