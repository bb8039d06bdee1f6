using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Turns a ride by its timeline, gently faster or slower.</summary>
public class SpinningBehavior : WorldObjectBehavior
{
    [Authored]
    protected TimelinePlayer m_ToRotate;

    [Authored]
    protected float m_DefaultDurationSpeed = 0.25f;

    public void SetRotationSpeed(float speed)
    {
    }

    protected void KillTween()
    {
    }

    protected float GetPlayableSpeed() => 0;

    protected void SetPlayableSpeed(float speed)
    {
    }
}
