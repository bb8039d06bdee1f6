using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Something that flies to its target and tells when it is there.</summary>
public class ShootableObject : SceneComponent
{
    /// <param name="heightStrength">In metres above the straight line.</param>
    /// <param name="duration">Seconds in the air.</param>
    public virtual void LaunchTo(ShootableBehavior target, Vector3 targetPosition, float heightStrength, float duration, Action<ShootableObject, ShootableBehavior> onArrived)
    {
    }

    public virtual void Stop(bool callOnArrived, bool destroy)
    {
    }
}
