using System;
using Engine;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.WorldObjects;

/// <summary>A ball that falls to the ground where it arrives, and fades there.</summary>
public class TennisShootableObject : ShootableObject
{
    [Authored]
    private MeshRenderer m_Renderer;

    /// <summary>The part of its speed that it keeps after the hit.</summary>
    [Authored]
    private float m_EndVelocityMultiplier = 0.5f;

    /// <summary>Seconds.</summary>
    [Authored]
    private float m_StartFadingDelay = 1;

    [Authored]
    private float m_FadingDuration = 0.5f;

    private Material m_MaterialCopy;
    private Tween m_Fade;
    private Vector3 m_PreviousPosition;
    private Vector3 m_Velocity;

    public override void LaunchTo(ShootableBehavior target, Vector3 targetPosition, float heightStrength, float duration, Action<ShootableObject, ShootableBehavior> onArrived)
    {
        DestroysOnArrival = false;
        base.LaunchTo(target, targetPosition, heightStrength, duration, onArrived);
        (m_PreviousPosition, m_Velocity) = (Transform.Position, Vector3.Zero);
        m_MaterialCopy = IfAlive(m_MaterialCopy) ?? IfAlive(m_Renderer)?.Material;
        if (Alive(m_MaterialCopy))
        {
            // From near and from afar it is the same ball.
            GetComponentsInChildren<MeshRenderer>(true).ForEach(look => look.Material = m_MaterialCopy);
        }
    }

    /// <summary>Lets it go: from here on it is a ball like any other, for a moment.</summary>
    public void StartFallSequence(Vector3 velocity)
    {
        IfAlive(Collider)?.ComponentEnabled = true;
        if (Alive(Body))
        {
            (Body.IsKinematic, Body.UsesGravity) = (false, true);
            Body.FrozenPosition = Body.FrozenRotation = Axes.None;
            Body.Velocity = velocity;
        }
        m_Fade?.Kill();
        var fade = Tweens.Sequence().AppendInterval(m_StartFadingDelay);
        if (Alive(m_MaterialCopy))
        {
            fade.Append(m_MaterialCopy.TweenFloat(BallBehavior.BLEND_VALUE, 1, m_FadingDuration));
        }
        m_Fade = fade.OnCompleted(DestroyMe);
    }

    public override void Stop(bool callOnArrived, bool destroy)
    {
        if (!IsDestroyed && Alive(Body))
        {
            Body.UsesGravity = false;
            Body.IsKinematic = true;
            Body.FrozenPosition = Body.FrozenRotation = Axes.All;
        }
        base.Stop(callOnArrived, destroy);
    }

    protected override void UpdateVelocity()
    {
        base.UpdateVelocity();
        if (Clock.Delta > 0)
        {
            m_Velocity = (Transform.Position - m_PreviousPosition) / Clock.Delta;
        }
        m_PreviousPosition = Transform.Position;
    }

    protected override void OnArrived()
    {
        StartFallSequence(m_Velocity * m_EndVelocityMultiplier);
        m_Velocity = Vector3.Zero;
        base.OnArrived();
    }

    protected override void DestroyMe()
    {
        m_Fade?.Kill();
        base.DestroyMe();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_Fade?.Kill();
        if (Alive(m_MaterialCopy))
        {
            Destroy(m_MaterialCopy);
        }
    }
}
