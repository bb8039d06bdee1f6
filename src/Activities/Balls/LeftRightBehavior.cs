using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets an object slide to and fro between two places along its parent's forward axis. The left one lies ahead.</summary>
public class LeftRightBehavior : WorldObjectBehavior
{
    [Authored]
    private bool m_MoveEnabled = true;

    [Authored]
    private bool m_ToggleMovementOnTrigger;

    [Authored]
    private bool m_EnableOnActivate;

    /// <summary>Metres a second.</summary>
    [Authored]
    private float m_Speed = 1;

    [Authored, Needed]
    private Transform m_ToMove;

    [Authored, Needed]
    private Transform m_LeftAnchor;

    [Authored, Needed]
    private Transform m_RightAnchor;

    /// <summary>Setting off tells the end that it comes from.</summary>
    [Authored]
    private bool m_TriggerReachingBehavioursOnEnabled;

    [Authored]
    private WorldObjectBehavior m_TriggerBehaviourOnReachingLeft;

    [Authored]
    private WorldObjectBehavior m_TriggerBehaviourOnReachingRight;

    private bool m_GoingLeft = true;
    private bool m_IsToMoveLocalToAnchors = true;

    public float DefaultSpeed { get; private set; } = 1;

    public float Speed => m_Speed;

    public bool MoveEnabled
    {
        get => m_MoveEnabled;
        set
        {
            m_MoveEnabled = value;
            if (value && m_TriggerReachingBehavioursOnEnabled)
            {
                TellEnd(isLeft: !m_GoingLeft);
            }
        }
    }

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        DefaultSpeed = m_Speed;
        m_IsToMoveLocalToAnchors = m_ToMove.Parent == m_LeftAnchor.Parent && m_LeftAnchor.Parent == m_RightAnchor.Parent;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_EnableOnActivate)
        {
            MoveEnabled = true;
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!m_MoveEnabled)
        {
            return;
        }
        m_ToMove.LocalPosition += Vector3.Forward * ((m_GoingLeft ? 1 : -1) * m_Speed * deltaTime);
        var end = m_GoingLeft ? m_LeftAnchor : m_RightAnchor;
        var place = m_IsToMoveLocalToAnchors || end.Parent is not { } track ? m_ToMove.LocalPosition.Z : track.ToLocal(m_ToMove.Position).Z;
        if (m_GoingLeft ? place >= end.LocalPosition.Z : place <= end.LocalPosition.Z)
        {
            m_GoingLeft = !m_GoingLeft;
            TellEnd(isLeft: !m_GoingLeft);
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_ToggleMovementOnTrigger)
        {
            MoveEnabled = !m_MoveEnabled;
        }
    }

    public void SetSpeed(float speed) => m_Speed = speed;

    private void TellEnd(bool isLeft) => IfAlive(isLeft ? m_TriggerBehaviourOnReachingLeft : m_TriggerBehaviourOnReachingRight)?.TriggerBehavior();
}
