/*
 * Carries a transform along a path to a destination and cleans up on arrival. TriggerBehavior
 * settles the destination, picks what moves and starts the path; UpdateBehaviour advances it by
 * the time passed multiplied by the speed. A moved pup is first taken from its navigation, and on
 * arrival gets a new state and, if configured, its navigation back. The destination can come from
 * the current pup, from data or from a transform, and without any of them nothing starts.
 */
using System;
using System.Collections;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Moves its object, something else or the pup to a place, straight or in leaps.</summary>
public class MoveToBehaviour : SelfTriggeringBehavior, ISerializable
{
    public const string MOVE_TO_POSITION_KEY = "MoveToPosition";
    public const string MOVE_TO_DURATION = "MoveToDuration";

    /// <summary>Places are those in the parent's space.</summary>
    [Authored]
    protected bool m_IsLocal;

    [Authored]
    protected PathLerp m_MovePath = new();

    /// <summary>The target moves: it is looked up at each start.</summary>
    [Authored]
    protected bool m_HasDynamicMovePosition;

    [Authored]
    protected Transform m_MoveToTransform;

    [Authored]
    protected bool m_EndStateOnDone;

    /// <summary>Stops where it is when its state ends.</summary>
    [Authored]
    protected bool m_CleanupOnDeactivate;

    [Authored]
    protected bool m_MoveWorldObject = true;

    [Authored]
    protected Transform m_OverrideTransformToMove;

    [Authored]
    protected bool m_MoveCurrentCharacter;

    /// <summary>The pup's motor sounds as if it drove by itself.</summary>
    [Authored]
    protected bool m_ForceMoveSFX;

    [Authored, TypeSafeEnum(typeof(eCharacterStateID))]
    protected string m_CharacterStateAfterMovementDone = "IDLE";

    [Authored]
    protected bool m_EnableNavigationOnEnd = true;

    [Authored]
    protected bool m_ReparentCharacter;

    /// <summary>Without one the pup goes back to where all pups are.</summary>
    [Authored]
    protected Transform m_ReparentAnchor;

    [Authored]
    protected bool _moveToCurrentCharacter;

    /// <summary>
    /// Null while no destination is known. Once set it is kept for later triggers, unless a dynamic
    /// target, the current pup or new data replaces it.
    /// </summary>
    private Vector3? m_MoveToPosition;
    private float m_GoToSpeed = 1;
    private bool m_SpeedingUp;
    private Character m_MovedPup;

    public MoveToBehaviour() => m_TriggerOnActivate = true;

    /// <summary>How fast it goes, as a multiple.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>
    /// The pup counts as moved only when neither the object itself nor another transform is
    /// configured to move.
    /// </summary>
    private bool IsMovingPup => m_MoveCurrentCharacter && !m_MoveWorldObject && !Alive(m_OverrideTransformToMove);

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!m_MovePath.IsInitialized)
        {
            return;
        }
        if (m_SpeedingUp)
        {
            // Rises by the seconds passed: from 1 to 3 takes two seconds. A lower goal is reached
            // at once, as the smaller value wins.
            Speed = MathF.Min(Speed + deltaTime, m_GoToSpeed);
            m_SpeedingUp = Speed < m_GoToSpeed;
        }
        m_MovePath.UpdatePosition(Speed * deltaTime);
        if (!m_MovePath.IsDone)
        {
            return;
        }
        ResetPup();
        m_MovePath.Dispose();
        // The state ends last, when pup and path are already released.
        EndStateIf(m_EndStateOnDone);
    }

    public override void Dispose()
    {
        base.Dispose();
        m_MovePath.Dispose();
        ResetPup();
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_CleanupOnDeactivate)
        {
            m_MovePath.Dispose();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (_moveToCurrentCharacter && Alive(Pup))
        {
            m_MoveToPosition = Pup.Transform.Position;
        }
        // A position already known, from data or the pup, wins over the transform unless the
        // target is dynamic.
        if (Alive(m_MoveToTransform) && (m_MoveToPosition is null || m_HasDynamicMovePosition))
        {
            m_MoveToPosition = m_IsLocal ? m_MoveToTransform.LocalPosition : m_MoveToTransform.Position;
        }
        if (m_MoveToPosition is not { } target)
        {
            return;
        }
        var moved = m_MoveWorldObject ? IfAlive(CurrentWorldObject)?.Transform : m_OverrideTransformToMove;
        // A living pup takes precedence over the transform chosen above. Without one that choice
        // stands, and if it is null no path begins.
        if (m_MoveCurrentCharacter && Alive(Pup))
        {
            moved = Pup.Transform;
            TakePup(Pup);
        }
        if (Alive(moved))
        {
            m_MovePath.Initialize(m_IsLocal ? moved.LocalPosition : moved.Position, target, moved, null, animateForward: false, m_IsLocal);
        }
    }

    /// <summary>Goes over to another speed, by 1 in a second.</summary>
    public void LerpSpeed(float toSpeed) => (m_GoToSpeed, m_SpeedingUp) = (toSpeed, true);

    public virtual Hashtable Serialize() => null;

    /// <summary>Code that makes the object can set its destination.</summary>
    public virtual void Deserialize(Hashtable data)
    {
        m_MovePath.Duration = data.GetValue(MOVE_TO_DURATION, m_MovePath.Duration);
        if (data[MOVE_TO_POSITION_KEY] is Vector3 position)
        {
            // Has to be worked out before the position is stored, because a null position is what
            // shows that the earlier trigger had no goal.
            var isWaiting = m_MoveToPosition is null && m_TriggerOnActivate && IsOnSameState;
            m_MoveToPosition = position;
            if (isWaiting)
            {
                // The same data has begun its state a moment ago, when it had nowhere to go yet.
                TriggerBehavior();
            }
        }
    }

    private void TakePup(Character pup)
    {
        // Stored first, because ForceMotor works on this field.
        m_MovedPup = pup;
        ForceMotor(m_ForceMoveSFX);
        if (pup.GetCharacterController<NavigationController>() is { } navigation)
        {
            // Navigation is stopped so that the agent doesn't steer the pup while the path moves
            // it.
            navigation.Stop();
            navigation.EnableNavAgent(false);
        }
        if (m_ReparentCharacter)
        {
            pup.Transform.SetParent(Alive(m_ReparentAnchor) ? m_ReparentAnchor : Locator.Get<CharacterService>()?.CharactersAnchor);
        }
    }

    private void ResetPup()
    {
        // Also reached from Dispose: as the field is cleared at the end, a pup already released on
        // arrival isn't reset again.
        if (!IsMovingPup || !Alive(m_MovedPup))
        {
            return;
        }
        ForceMotor(false);
        m_MovedPup.CharacterContext?.SetState(m_CharacterStateAfterMovementDone);
        if (m_EnableNavigationOnEnd)
        {
            m_MovedPup.GetCharacterController<NavigationController>()?.RestartNavAgent();
        }
        m_MovedPup = null;
    }

    private void ForceMotor(bool isForced)
    {
        // A behaviour not set to force the sound leaves it alone on release too, so it doesn't
        // switch off what another turned on.
        if (m_ForceMoveSFX)
        {
            m_MovedPup.GetCharacterController<VehicleSFXController>()?.ForceMoveSFX = isForced;
        }
    }
}
