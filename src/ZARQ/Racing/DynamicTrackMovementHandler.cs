using Engine.Objects;

namespace ZARQ.Racing;

/// <summary>Moves a vehicle along a track without end.</summary>
public class DynamicTrackMovementHandler : SceneComponent
{
    /// <summary>In metres a second.</summary>
    public virtual float CurrentVelocity => 0;

    [AliveOrNull]
    public virtual VehicleBase Vehicle => null;
}
