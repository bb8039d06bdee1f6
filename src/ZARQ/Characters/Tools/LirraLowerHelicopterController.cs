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
            MoveTo(m_LowerAnchor.LocalPosition, LOWERED_COLLIDER_HEIGHT);
        }
        else
        {
            RaiseCharacter();
        }
    }

    /// <summary>Lands on the ground, where the helicopter hides least of the things behind it.</summary>
    public void Land() => MoveTo(m_DefaultAnchorPosition with { Y = 0 }, LOWERED_COLLIDER_HEIGHT);

    public void RaiseCharacter() => MoveTo(m_DefaultAnchorPosition, m_DefaultColliderPosition.Y);

    private void MoveTo(Vector3 place, float colliderHeight)
    {
        m_MoveTween?.Kill();
        m_MoveTween = m_VisualAnchor.TweenLocalPosition(place, MOVE_TIME);
        m_Collider.Center = m_Collider.Center with { Y = colliderHeight };
        m_TouchedCollider.Center = m_DefaultTouchedPosition + place - m_DefaultAnchorPosition;
    }
}
