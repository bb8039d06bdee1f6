using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.Yard;

/// <summary>A ball: rolls away from whoever runs into it, and from a touch.</summary>
public sealed class YardBall : YardToy
{
    private RigidBody _body;

    [Authored]
    private float _kick = 7;

    public override void Touch()
    {
        base.Touch();
        _body.AddForce(new Vector3(SharedRandom.Range(-1.5f, 1.5f), 3, _kick * 0.6f), ForceMode.VelocityChange);
    }

    protected override void OnCreated() => _body = GetComponent<RigidBody>();

    protected override void OnTriggerEntered(Contact contact)
    {
        if (contact.Other.GetComponentInParent<YardPup>() is { } pup)
        {
            base.Touch();
            var way = Transform.Position - pup.Transform.Position;
            way.Y = 0;
            _body.Velocity = way.Normalized * _kick + Vector3.Up;
        }
    }
}
