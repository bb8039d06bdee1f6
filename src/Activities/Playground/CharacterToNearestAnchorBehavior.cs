using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Characters.Animation;

namespace ZARQ.WorldObjects;

/// <summary>Puts a pup that touches the thing onto its nearest seat.</summary>
public class CharacterToNearestAnchorBehavior : NavigateToBehaviour
{
    /// <summary>The first one counts.</summary>
    [Authored]
    private List<Transform> m_AttachAnchors = [];

    /// <summary>Off while somebody sits there.</summary>
    [Authored, Needed]
    private Collider m_CollisionDetector;

    /// <summary>Seconds.</summary>
    [Authored]
    private float m_CharacterToAnchorDuration = 0.25f;

    private Tween m_TweenSequence;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_CollisionDetector.ComponentEnabled = true;
    }

    public override void Dispose()
    {
        base.Dispose();
        m_TweenSequence?.Kill(complete: true);
    }

    public override void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
        base.OnCollisionReceived(collisions);
        // A pup that flies past on something else isn't taken.
        if (PupRide.CanBoard(Pup))
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Pup is { Carried.CanBeTaken: true } character && m_AttachAnchors.Count > 0)
        {
            m_CollisionDetector.ComponentEnabled = false;
            MoveVehicleToAnchor(character, m_AttachAnchors[0]);
        }
    }

    protected virtual void MoveVehicleToAnchor(Character character, Transform anchor)
    {
        // The pup is carried until it is thrown off.
        character.Carried.Take(CurrentWorldObject, anchor);
        m_TweenSequence = character.Carried.MoveToSeat(m_CharacterToAnchorDuration).OnCompleted(() => CurrentWorldObject?.ForceEndCurrentState());
        character.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.GRAB_MERRY);
    }
}
