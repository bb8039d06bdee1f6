using System;
using Engine.Numbers;
using ZARQ.Audio;

namespace ZARQ.WorldObjects;

/// <summary>A net, which opens while it flies.</summary>
public sealed class NetShootableObject : ShootableObject
{
    private Vector3 m_LastPos;

    public override void LaunchTo(ShootableBehavior target, Vector3 targetPosition, float heightStrength, float duration, Action<ShootableObject, ShootableBehavior> onArrived)
    {
        base.LaunchTo(target, targetPosition, heightStrength, duration, onArrived);
        m_LastPos = Transform.Position;
    }

    protected override void UpdateVelocity()
    {
        Transform.LocalScale = Vector3.One * FlightRatio;
        var way = Transform.Position - m_LastPos;
        if (way != Vector3.Zero)
        {
            Transform.Rotation = Quaternion.Look(way, Vector3.Up);
        }
        m_LastPos = Transform.Position;
    }

    protected override void PlaySFX() => SFX.Play("ZARQ_Spec_NetActivate");
}
