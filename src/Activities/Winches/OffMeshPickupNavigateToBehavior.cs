/*
 * Runs one fetch as a chain of callbacks. A tap by an allowed pup that is already walking switches
 * the collider on, and the contact then takes the pup from navigation and flies it to the anchor.
 * There the winch sequence runs, and its completion starts the flight back, after which the pup
 * can move again. The cached character and start position carry the trip from one callback to the
 * next. StopWaiting ends only the wait for the contact, not a trip under way.
 */
using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Lets a pup fetch a thing to which no way leads: it flies there, winches the thing up and flies back.</summary>
public class OffMeshPickupNavigateToBehavior : NavigateToBehaviour
{
    /// <summary>Seconds each way.</summary>
    private const float FlyDuration = 1;

    /// <summary>On the thing to fetch.</summary>
    [Authored]
    protected WorldObjectPickupBehaviour m_TargetWorldObjectPickupBehavior;

    /// <summary>Who touches it on the way here begins.</summary>
    [Authored, Needed]
    protected Collider m_Collider;

    [Authored, Needed]
    protected Transform m_CharacterFlyToAnchor;

    /// <summary>
    /// An empty list admits nobody, because each check asks whether it contains the pup's ID.
    /// </summary>
    [Authored]
    protected List<CharacterID> m_AllowedCharacters = [];

    private Character m_CachedCharacter;
    /// <summary>
    /// Taken at the contact, before the flight out, so that the way back ends where navigation was
    /// switched off.
    /// </summary>
    private Vector3 m_StartPosition;
    private Tween m_Tweener;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_Collider.ComponentEnabled = false;
    }

    public override void Dispose()
    {
        m_Tweener?.Kill();
        StopWaiting();
        base.Dispose();
    }

    public override void OnTouchTapped()
    {
        if (Pup is not { } character || !m_AllowedCharacters.Contains(character.CharacterID))
        {
            return;
        }
        base.OnTouchTapped();
        // The wait begins only for a pup that is already walking, so the next start of a movement
        // means a new destination and calls it off.
        if (IsPathBlockerCompleted && eCharacterStateID.IsCharacterMoving(character.CurrentStateID) && character.GetCharacterController<NavigationController>() is { } navigation)
        {
            m_Collider.ComponentEnabled = true;
            navigation.OnMovingStarted += OnMoveAway;
        }
    }

    public override void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
        base.OnCollisionReceived(collisions);
        // The enabled collider doubles as the sign of waiting. StopWaiting below turns it off, so
        // further contacts during the trip end here.
        if (!m_Collider.ComponentEnabled || Pup is not { } character || !m_AllowedCharacters.Contains(character.CharacterID))
        {
            return;
        }
        StopWaiting();
        (m_CachedCharacter, m_StartPosition) = (character, character.Transform.Position);
        character.GetCharacterController<BasePickupController>()?.DropFor(CurrentWorldObject);
        character.StopMovement(stopMovementHint: true);
        character.CharacterContext.SetState(eCharacterStateID.NOT_MOVABLE);
        // Off before the tween moves the transform, so that agent and tween don't both steer the
        // pup. AllowMovement turns it on again.
        character.GetCharacterController<NavigationController>()?.EnableNavAgent(false);
        Fly(m_TargetWorldObjectPickupBehavior.Transform.Position, m_CharacterFlyToAnchor.Position, OnCharacterInPosition);
    }

    /// <summary>Who comes by in its place only passes.</summary>
    public override void OnCurrentCharacterChanged(Character newCharacter)
    {
        base.OnCurrentCharacterChanged(newCharacter);
        if (!Alive(newCharacter) || !m_AllowedCharacters.Contains(newCharacter.CharacterID))
        {
            StopWaiting();
        }
    }

    private void Fly(Vector3 lookAt, Vector3 to, System.Action then)
    {
        // One tween field serves both flights, so an earlier one is stopped before it is replaced.
        m_Tweener?.Kill();
        m_CachedCharacter.GetCharacterController<FacingTargetController>()?.RotateTowardTarget(lookAt, snap: false);
        m_Tweener = m_CachedCharacter.Transform.TweenPosition(to, FlyDuration).OnCompleted(then);
    }

    private void OnCharacterInPosition()
    {
        if (Alive(m_CachedCharacter) && m_CachedCharacter.GetCharacterController<WinchPickupController>() is { } winch)
        {
            winch.StartPickupSequence(m_TargetWorldObjectPickupBehavior.CurrentWorldObject, m_TargetWorldObjectPickupBehavior);
            winch.OnComplete += OnWinchComplete;
        }
    }

    private void OnWinchComplete()
    {
        if (Alive(m_CachedCharacter))
        {
            Fly(m_StartPosition, m_StartPosition, AllowMovement);
        }
    }

    private void AllowMovement()
    {
        // The field is cleared before the state ends, so the last two steps need their own
        // reference.
        var character = m_CachedCharacter;
        m_CachedCharacter = null;
        CurrentWorldObject?.ForceEndCurrentState();
        character.GetCharacterController<NavigationController>()?.EnableNavAgent(true);
        character.CharacterContext.SetState(eCharacterStateID.IDLE);
    }

    // The player has other plans.
    private void OnMoveAway() => StopWaiting();

    /// <summary>
    /// Can be called when nothing is being waited for, since removing a handler that was not added
    /// does nothing.
    /// </summary>
    private void StopWaiting()
    {
        IfAlive(m_Collider)?.ComponentEnabled = false;
        IfAlive(Locator.Get<CharacterService>()?.CurrentCharacter)?.GetCharacterController<NavigationController>()?.OnMovingStarted -= OnMoveAway;
    }
}
