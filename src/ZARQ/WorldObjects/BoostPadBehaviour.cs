using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shoots vehicles that drive over it forward.</summary>
public class BoostPadBehaviour : WorldObjectBehavior
{
    [Authored]
    protected Transform m_Destination;

    /// <summary>Vehicles may come from both sides.</summary>
    [Authored]
    protected bool m_IsBidirectional;

    [Authored]
    protected Transform m_OppositionDestination;

    [AliveOrNull]
    public Transform Destination => m_Destination;

    public bool IsBidirectional => m_IsBidirectional;

    [AliveOrNull]
    public Transform OppositionDestination => m_OppositionDestination;

    /// <summary>Turned the way of a vehicle that comes from the other side.</summary>
    [AliveOrNull]
    public Transform OppositeDirectionEulerAngle => null;

    public bool PlayBoostPadSFX { get; set; } = true;

    /// <summary>The vehicle is through; the next one may come.</summary>
    public void EnableBoostPad()
    {
    }
}
