using Engine.Numbers;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>Lets an object roll, fall and be pushed; a kinematic one is moved by code and pushes others.</summary>
public sealed class RigidBody : SceneComponent
{
    [Authored]
    public float Mass { get; set; } = 1;

    [Authored]
    public bool IsKinematic { get; set; }

    [Authored]
    public bool UsesGravity { get; set; } = true;

    public Vector3 Velocity { get; set; }

    /// <summary>Degrees a second around each axis.</summary>
    public Vector3 AngularVelocity { get; set; }

    public void AddForce(Vector3 force)
    {
    }

    public void AddImpulse(Vector3 impulse)
    {
    }
}
