using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.YOLF;

/// <summary>Lets a hen stand still in a pause, and take part in the final celebration.</summary>
public sealed class YOLFChickenController : WorldObjectBaseController
{
    /// <summary>The part of the hen that the triumph's timeline moves.</summary>
    [Authored]
    private Transform m_TimelineWorldObjectAnimator;

    [Authored]
    private Animator m_AnimationAnimator;

    [Authored]
    private TimelineMovementAnimationSync m_TimelineAnimSync;

    [Authored, Needed]
    private RigidBody m_RigidBody;

    private Vector3 m_Velocity;

    public Transform TimelineWorldObjectAnimator => m_TimelineWorldObjectAnimator;

    public Animator AnimationAnimator => m_AnimationAnimator;

    public TimelineMovementAnimationSync TimelineAnimSync => m_TimelineAnimSync;

    public void Pause()
    {
        m_Velocity = m_RigidBody.Velocity;
        IfAlive(m_AnimationAnimator)?.ComponentEnabled = false;
        m_RigidBody.Sleep();
    }

    public void Resume()
    {
        IfAlive(m_AnimationAnimator)?.ComponentEnabled = true;
        // Setting a velocity wakes the body as well.
        m_RigidBody.Velocity = m_Velocity;
    }
}
