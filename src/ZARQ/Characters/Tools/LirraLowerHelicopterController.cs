using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.Characters;

/// <summary>Lowers Lirra's helicopter to an activity on the ground.</summary>
public sealed class LirraLowerHelicopterController : BaseCharacterController
{
    /// <summary>In seconds.</summary>
    private const float MOVE_TIME = 0.5f;

    /// <summary>In metres.</summary>
    private const float LOWERED_COLLIDER_HEIGHT = 0.25f;

    [Authored, Needed]
    private Transform m_VisualAnchor;

    [Authored, Needed]
    private Transform m_LowerAnchor;

    [Authored, Needed]
    private CapsuleCollider m_Collider;

    /// <summary>The collider for touches on the helicopter.</summary>
    [Authored, Needed]
    private BoxCollider m_TouchedCollider;

    private Vector3 m_DefaultAnchorPosition;
    private Vector3 m_DefaultColliderPosition;
    private Vector3 m_DefaultTouchedPosition;
    private Tween m_MoveTween;
    private bool m_HasLanded;
    private bool m_IsLowered;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_DefaultAnchorPosition = m_VisualAnchor.LocalPosition;
        m_DefaultColliderPosition = m_Collider.Center;
        m_DefaultTouchedPosition = m_TouchedCollider.Center;
    }

    public override void Dispose()
    {
        base.Dispose();
        m_MoveTween?.Kill();
    }

    /// <summary>With something on the hook it goes up instead.</summary>
    /// <param name="force">Down in any case.</param>
    public void LowerCharacter(bool force)
    {
        if (force || m_Character.GetCharacterController<BasePickupController>() is not { AreSlotsFull: true })
        {
            Fly(isLow: true);
        }
        else
        {
            RaiseCharacter();
        }
    }

    public void RaiseCharacter() => Fly(isLow: false);

    /// <summary>Lands on the ground, where the helicopter hides least of the things behind it, and stays there until <see cref="TakeOff"/>.</summary>
    public void Land()
    {
        if (!m_HasLanded)
        {
            m_HasLanded = true;
            MoveTo(m_DefaultAnchorPosition with { Y = 0 }, LOWERED_COLLIDER_HEIGHT);
        }
    }

    /// <summary>To the height that was asked for last, perhaps while it stood.</summary>
    public void TakeOff()
    {
        if (m_HasLanded)
        {
            m_HasLanded = false;
            Fly(m_IsLowered);
        }
    }

    private void Fly(bool isLow)
    {
        m_IsLowered = isLow;
        if (!m_HasLanded)
        {
            MoveTo(isLow ? m_LowerAnchor.LocalPosition : m_DefaultAnchorPosition, isLow ? LOWERED_COLLIDER_HEIGHT : m_DefaultColliderPosition.Y);
        }
    }

    private void MoveTo(Vector3 place, float colliderHeight)
    {
        m_MoveTween?.Kill();
        m_MoveTween = m_VisualAnchor.TweenLocalPosition(place, MOVE_TIME);
        m_Collider.Center = m_Collider.Center with { Y = colliderHeight };
        m_TouchedCollider.Center = m_DefaultTouchedPosition + place - m_DefaultAnchorPosition;
    }
}
