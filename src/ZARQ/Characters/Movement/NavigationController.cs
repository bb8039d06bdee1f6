using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Roded.Types;

namespace ZARQ.Characters;

/// <summary>Takes a pup where it is sent, forwards or backing up.</summary>
public class NavigationController : BaseCharacterController
{
    public enum eMovingDirection
    {
        NONE = 0,
        FORWARD = 1,
        BACKWARD = 2,
    }

    public const float FORWARD_DIRECTION_FLIP_DOT_THRESHOLD = -0.866f;
    public const float BACKWARD_DIRECTION_FLIP_DOT_THRESHOLD = 0.866f;

    /// <summary>How far ahead a held finger can lead.</summary>
    public static readonly MinMaxFloat SET_DESTINATION_RANGE = new(0, 20);

    [Authored]
    protected bool m_CanChangeMovingDirection = true;

    [Authored]
    protected PathAgent m_Agent;

    public event Action OnMovingStarted { add { } remove { } }

    public event Action OnMovementDone { add { } remove { } }

    public Vector3 Destination => Alive(m_Agent) ? m_Agent.Destination : Vector3.Zero;

    public eMovingDirection CurrentMovingDirection => eMovingDirection.FORWARD;

    public Vector3 Velocity => Alive(m_Agent) ? m_Agent.Velocity : Vector3.Zero;

    [AliveOrNull]
    public PathAgent Agent => m_Agent;

    /// <summary>It could drive, and nothing holds it.</summary>
    public bool IsAgentActiveOnNavMesh => Alive(m_Agent) && m_Agent.IsOnGround && !m_Agent.IsStopped;

    public bool HasReachedDestination => true;

    /// <summary>It moves over the ground; only up and down doesn't count.</summary>
    public bool IsAgentAnimating => false;

    /// <param name="updateMovingDirection">It may turn round for this, or back up.</param>
    /// <param name="isTap">A held finger leads only some way ahead.</param>
    /// <returns>Where it really goes.</returns>
    public Vector3 MoveTo(Vector3 targetPosition, bool updateMovingDirection, bool isTap) => targetPosition;

    public void Stop()
    {
    }

    public void Resume()
    {
    }

    /// <summary>Switched off, it leaves the pup to others.</summary>
    public void EnableNavAgent(bool enable)
    {
    }

    /// <summary>Forgets where it was going.</summary>
    public void RestartNavAgent()
    {
    }

    /// <param name="forceDirection">With none given it is the other way round.</param>
    public void FlipMovingDirection(eMovingDirection forceDirection)
    {
    }
}
