using Engine.Objects;
using ZARQ.Racing;

namespace ZARQ.Characters;

/// <summary>Lets a pup ride on a track without end.</summary>
public class DynamicTrackMovementController : BaseCharacterController
{
    [Authored]
    protected DynamicTrackMovementHandler m_MovementHandler;

    [AliveOrNull]
    public DynamicTrackMovementHandler MovementHandler => m_MovementHandler;
}
