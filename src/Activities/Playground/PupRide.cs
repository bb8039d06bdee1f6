using System;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Patterns;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.Shots;

namespace ZARQ.WorldObjects;

/// <summary>
/// A pup on a plaything: taken over, brought onto its seat, and given back drivable at the speed that it came with. When the
/// plaything goes in the middle of a ride, the pup comes free by itself.
/// </summary>
internal sealed class PupRide(WorldObjectBehavior owner)
{
    private Tween m_MoveToSeat;

    /// <summary>The pup that rides, whether it is the current one or not.</summary>
    [AliveOrNull]
    public Character Rider { get => IfAlive(field); private set; }

    private static Holds<Shot> Shots => Locator.Get<SandboxCameraService>()?.Spotlight.Shots;

    public bool IsUnderWay => Rider?.Carried.IsHeldBy(owner) is true;

    /// <summary>
    /// Whether a pup can be picked up: only the one that is played, as bikers would ride to and fro for ever. One that flies past on another
    /// ride can't.
    /// </summary>
    public static bool CanBoard(Character pup) => Alive(pup) && pup is { IsCurrentCharacter: true, Carried: { CanBeTaken: true, IsHeld: false } };

    /// <param name="shot">The camera's shot during the ride; null to show the pup.</param>
    public void Begin(Character pup, Transform seat, Shot shot = null)
    {
        m_MoveToSeat?.Kill();
        Rider = pup;
        pup.Carried.Take(owner, seat);
        // A helicopter sits on its seat as a car does, instead of hovering above it.
        pup.Landed?.Take(owner);
        // Another behaviour of the same thing may have brought the pup here, and must let it go.
        if (owner.CurrentWorldObject is { } thing)
        {
            pup.Carried.GiveBack(thing);
        }
        pup.GetCharacterController<WheelsController>()?.ResetWheelsDirection();
        if (shot is not null)
        {
            Show(shot);
        }
    }

    /// <summary>Another shot from now on, if the pup that rides is played. After the ride nobody would give it back.</summary>
    public void Show(Shot shot)
    {
        if (IsUnderWay && Rider is { IsCurrentCharacter: true } && Shots is { } shots && shots.ValueOf(owner) != shot)
        {
            shots.Take(owner, shot);
        }
    }

    /// <param name="seated">Not called when the pup has been taken off again by then.</param>
    public void MoveToSeat(float seconds, Ease ease, Action seated)
    {
        m_MoveToSeat?.Kill();
        m_MoveToSeat = Rider?.Carried.MoveToSeat(seconds, ease).OnCompleted(() =>
        {
            if (IsUnderWay)
            {
                seated();
            }
        });
    }

    /// <summary>Between the ground and its seat.</summary>
    public void StopMoving() => m_MoveToSeat?.Kill();

    /// <summary>Puts the pup on the seat at once, without a jump.</summary>
    public void PutOnSeat(Transform seat)
    {
        if (IsUnderWay && Alive(seat))
        {
            Rider.Carried.Take(owner, seat);
            Rider.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        }
    }

    public void Animate(eAnimationEvent animation) => Rider?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(animation);

    /// <param name="state">The pup's state after the ride.</param>
    public void End(eCharacterStateID state)
    {
        m_MoveToSeat?.Kill();
        Shots?.GiveBack(owner);
        Rider?.Landed?.GiveBack(owner);
        if (IsUnderWay)
        {
            Rider.Carried.GiveBack(owner, state);
        }
    }

    /// <summary>Ends the ride, and lets the pup roll on with this speed in metres a second.</summary>
    /// <param name="goesOn">How many metres it rolls; null for a second.</param>
    public void EndAtSpeed(float speed, float? goesOn = null)
    {
        if (!IsUnderWay)
        {
            return;
        }
        End(eCharacterStateID.MOVING);
        if (Rider is { IsCurrentCharacter: true } pup)
        {
            var ahead = pup.Transform.Forward * speed;
            pup.ManualMoveDestination = pup.Transform.Position + (goesOn is { } metres ? pup.Transform.Forward * metres : ahead);
            pup.GetCharacterController<NavigationController>()?.Agent?.Velocity = ahead;
        }
    }
}
