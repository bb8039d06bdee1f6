using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Racing;

/// <summary>Something that rides on a track.</summary>
public class VehicleBase : SceneComponent
{
    /// <param name="distance">In metres along the track.</param>
    /// <returns>No point when it is on no track.</returns>
    public virtual Vector3 GetAheadPosition(float distance) => Vector3.NoPoint;
}
