using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.Characters;

/// <summary>Tells things of the town that the pup is about to run into them.</summary>
public class CollisionController : BaseCharacterController
{
    [Authored]
    protected CapsuleCollider m_CapsuleCollider;

    public void DoCollisionCast()
    {
    }

    /// <summary>Sweeps the pup's body toward a point.</summary>
    /// <returns>How many hits are in the buffer.</returns>
    public int DoCapsuleCast(Vector3 castToPosition, RayHit[] raycastHits, int layerMask) => 0;

    /// <summary>The middles of the two round ends, in the world.</summary>
    public static (Vector3 First, Vector3 Second) GetCapsulePoints(CapsuleCollider capsule) => default;
}
