using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>
/// The player points at a place, and the pup kicks a ball there: it goes behind the ball and then straight through it. A touch on the ball
/// itself aims at the goal.
/// </summary>
public class KickBehaviour : NavigateToBehaviour
{
    // From more than so many degrees beside its way the pup goes round the ball first.
    private const float Aside = 24;

    // The run-up, and how far the pup goes on behind the ball, in metres.
    private const float RunUp = 2.6f;
    private const float FollowThrough = 0.4f;

    /// <summary>From here the pup kicks without a run-up; over its own head if it must.</summary>
    private const float Reach = 2;

    [Authored, Needed]
    private BallBehavior m_Ball;

    [Authored, Needed]
    private Transform m_Aim;

    /// <summary>So many metres to the left and right are as good: the shot goes straight if it can.</summary>
    [Authored]
    private float m_Breadth;

    /// <summary>The goalkeeper. The ball passes on the side with more room.</summary>
    [Authored]
    private Transform m_Keeper;

    /// <summary>Triggered by a touch while the ball is locked, if its state is active.</summary>
    [Authored]
    private WorldObjectBehavior m_WhenLocked;

    private bool m_IsKicking;
    private bool m_HasGoneRound;
    private Vector3 m_KeeperPace;
    private Vector3 m_KeeperWas;

    private Vector3 Way => ((AimedPlace - m_Ball.Place) with { Y = 0 }).Normalized;

    private Vector3 AimedPlace => m_Ball.FindMeant(PointedAt);

    private Vector3 PointedAt
    {
        get
        {
            // From beside the goal nothing goes in: the ball comes before it first.
            const float Steepest = 62, Before = 4, Flight = 0.5f;
            var (aim, right, ball) = (m_Aim.Position, m_Aim.Right, m_Ball.Place);
            if (m_Breadth > 0 && Vector3.Angle((ball - aim) with { Y = 0 }, m_Aim.Forward) > Steepest)
            {
                return aim + m_Aim.Forward * Before;
            }
            var aside = Alive(m_Keeper) ? -MathF.Sign(Vector3.Dot(m_Keeper.Position + m_KeeperPace * Flight - aim, right)) * m_Breadth : Math.Clamp(Vector3.Dot(ball - aim, right), -m_Breadth, m_Breadth);
            return aim + right * aside;
        }
    }

    public override Vector3 NavigateToPosition => m_Ball.OnField(m_Ball.Place + Way * (m_IsKicking ? FollowThrough : -RunUp));

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        (m_ForceCharacterIsBusyDuringMovement, m_AutomaticallySendGameEvents, _triggerAfterDetachingCharacterCallbacks, m_BehaviourToTriggerOnArrival) = (false, false, true, this);
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (Alive(m_Keeper) && deltaTime > 0)
        {
            m_KeeperPace = (m_Keeper.Position - m_KeeperWas) / deltaTime;
            m_KeeperWas = m_Keeper.Position;
        }
    }

    public override void TryNavigateTo()
    {
        m_HasGoneRound = false;
        GoAndKick();
    }

    /// <summary>The pup is where it wanted to go: behind the ball, or already through it.</summary>
    public override void TriggerBehavior()
    {
        if (!m_Ball.IsAimed)
        {
            return;
        }
        if (m_IsKicking || m_HasGoneRound)
        {
            // The pup can't get any nearer, so it kicks from here.
            m_Ball.Kick(AimedPlace, isHigh: true);
            return;
        }
        m_HasGoneRound = true;
        GoAndKick();
    }

    private void GoAndKick()
    {
        if (m_Ball.IsLocked || Pup is not { } pup)
        {
            if (Alive(m_WhenLocked) && m_WhenLocked.IsOnSameState)
            {
                m_WhenLocked.TriggerBehavior();
            }
            return;
        }
        var toBall = (m_Ball.Place - pup.Transform.Position) with { Y = 0 };
        m_IsKicking = Vector3.Angle(toBall, Way) < Aside;
        if (toBall.Length < Reach)
        {
            m_Ball.Kick(AimedPlace, isHigh: !m_IsKicking);
            return;
        }
        m_Ball.AimAt(() => AimedPlace);
        base.TryNavigateTo();
    }
}
