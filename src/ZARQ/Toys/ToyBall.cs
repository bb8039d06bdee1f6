using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Physics;

namespace ZARQ.Toys;

/// <summary>A ball that rolls away from pups, vehicles and touches.</summary>
public sealed class ToyBall : Toy
{
    private RigidBody _body;

    [Authored]
    private float _kick = 7;

    /// <summary>A touch sends it there; into the picture when there is none.</summary>
    [Authored]
    private Transform _goal;

    public override void Touch()
    {
        base.Touch();
        if (Alive(_goal))
        {
            RollAlong(_goal.Position - Transform.Position, _kick);
            return;
        }
        // Into the picture, but not into a wall.
        var hasRoom = !Queries.Ray(new Ray(Transform.Position, Vector3.Forward), out _, 2.5f, Layers.Mask("Default", "Obstacles", "Vehicle"));
        _body.AddForce(new Vector3(SharedRandom.Range(-1.5f, 1.5f), 3, _kick * (hasRoom ? 0.6f : -0.6f)), ForceMode.VelocityChange);
    }

    protected override void OnCreated() => _body = GetComponent<RigidBody>();

    protected override void OnTriggerEntered(Contact contact)
    {
        if (contact.Other.GetComponentInParent<PathAgent>() is { ComponentEnabled: true } comer)
        {
            base.Touch();
            // Faster than the pup, which would run over the ball otherwise.
            RollAlong(Transform.Position - comer.Transform.Position, MathF.Max(_kick, comer.Velocity.Length * 1.4f));
        }
    }

    private void RollAlong(Vector3 way, float speed)
    {
        way.Y = 0;
        _body.Velocity = way.Normalized * speed + Vector3.Up;
    }
}
