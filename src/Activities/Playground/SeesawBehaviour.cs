using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Shots;

namespace ZARQ.WorldObjects;

/// <summary>A seesaw. The pup sits down on the lower end, and gets off at the other, which is down by then.</summary>
public sealed class SeesawBehaviour : NavigateToBehaviour
{
    private const float SitDownTime = 0.5f;

    // In metres above the seesaw.
    private const float Aloft = 3.5f;

    // How each end goes up with the pup on it.
    [Authored, Needed]
    private TimelinePlayer m_LeftEntranceSeesawTimeline;

    [Authored, Needed]
    private TimelinePlayer m_RightEntranceSeesawTimeline;

    // The seats; the timelines move them.
    [Authored, Needed]
    private Transform m_LeftEntranceCharacterAnchor;

    [Authored, Needed]
    private Transform m_RightEntranceCharacterAnchor;

    [Authored, Needed]
    private BoxCollider m_LeftEntranceBoxCollider;

    [Authored, Needed]
    private BoxCollider m_RightEntranceBoxCollider;

    [Authored]
    private bool m_LeftEntranceDown = true;

    /// <summary>Whether a pup that has got off at the left end gets onto the right one again, so that the seesaw ends as it began.</summary>
    [Authored]
    private bool m_GoesOnAtRightEnd;

    /// <summary>The camera's shot while a pup is on the seesaw. Without one, the usual camera stays.</summary>
    [Authored]
    private Shot m_Shot;

    /// <summary>The shot from the moment on in which a pup flies high above the seesaw. Both together would be tiny.</summary>
    [Authored]
    private Shot m_ShotAloft;

    private readonly PupRide m_Ride;
    private (Vector3 Position, Quaternion Rotation) m_LeftEntranceAnchorInitialPose;
    private (Vector3 Position, Quaternion Rotation) m_RightEntranceAnchorInitialPose;

    public SeesawBehaviour() => m_Ride = new PupRide(this);

    public override Vector3 NavigateToPosition => LowerSeat.Position;

    private Transform LowerSeat => m_LeftEntranceDown ? m_LeftEntranceCharacterAnchor : m_RightEntranceCharacterAnchor;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_LeftEntranceSeesawTimeline.Stopped += OnTimelineDone;
        m_RightEntranceSeesawTimeline.Stopped += OnTimelineDone;
        AtEnd(() =>
        {
            m_LeftEntranceSeesawTimeline.Stopped -= OnTimelineDone;
            m_RightEntranceSeesawTimeline.Stopped -= OnTimelineDone;
        });
        m_LeftEntranceAnchorInitialPose = (m_LeftEntranceCharacterAnchor.LocalPosition, m_LeftEntranceCharacterAnchor.LocalRotation);
        m_RightEntranceAnchorInitialPose = (m_RightEntranceCharacterAnchor.LocalPosition, m_RightEntranceCharacterAnchor.LocalRotation);
        EnableCorrectEntrance();
    }

    public override void Dispose()
    {
        m_Ride.End(eCharacterStateID.IDLE);
        base.Dispose();
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_ShotAloft is not null && m_Ride.Rider is { } rider && rider.Transform.Position.Y - Transform.Position.Y > Aloft)
        {
            m_Ride.Show(m_ShotAloft);
        }
    }

    public override void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
        base.OnCollisionReceived(collisions);
        if (!m_Ride.IsUnderWay && PupRide.CanBoard(Pup))
        {
            TriggerBehavior();
        }
    }

    /// <summary>Tells nobody of a game that has begun: it is over with the first swing.</summary>
    public override void TriggerBehavior()
    {
        if (Pup is not { Carried.CanBeTaken: true } character)
        {
            return;
        }
        OnCharacterMovingElseWhereOrChanging();
        m_LeftEntranceBoxCollider.ComponentEnabled = m_RightEntranceBoxCollider.ComponentEnabled = false;
        var (tips, waits) = m_LeftEntranceDown ? (m_LeftEntranceSeesawTimeline, m_RightEntranceSeesawTimeline) : (m_RightEntranceSeesawTimeline, m_LeftEntranceSeesawTimeline);
        waits.Time = 0;
        m_Ride.Begin(character, LowerSeat, m_Shot);
        m_Ride.MoveToSeat(SitDownTime, Ease.Default, tips.Play);
    }

    private void EnableCorrectEntrance()
    {
        m_LeftEntranceBoxCollider.ComponentEnabled = m_LeftEntranceDown;
        m_RightEntranceBoxCollider.ComponentEnabled = !m_LeftEntranceDown;
    }

    private void OnTimelineDone(TimelinePlayer timeline)
    {
        m_LeftEntranceDown = !m_LeftEntranceDown;
        EnableCorrectEntrance();
        // A pup that was taken away meanwhile doesn't get on again.
        var goesOn = m_GoesOnAtRightEnd && !m_LeftEntranceDown && m_Ride.IsUnderWay ? m_Ride.Rider : null;
        m_Ride.End(eCharacterStateID.IDLE);
        m_LeftEntranceCharacterAnchor.SetLocalPose(m_LeftEntranceAnchorInitialPose.Position, m_LeftEntranceAnchorInitialPose.Rotation);
        m_RightEntranceCharacterAnchor.SetLocalPose(m_RightEntranceAnchorInitialPose.Position, m_RightEntranceAnchorInitialPose.Rotation);
        if (Alive(goesOn))
        {
            ZoneTriggeringCharacter = goesOn;
            TriggerBehavior();
            ZoneTriggeringCharacter = null;
        }
    }
}
