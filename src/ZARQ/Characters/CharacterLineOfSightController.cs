using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Debugging;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Characters;

/// <summary>Tells whether the pup can see a thing, or something stands in between.</summary>
public sealed class CharacterLineOfSightController : BaseCharacterController
{
    private const float UNLIMITED_RANGE = -1;

    /// <summary>The pup's eyes.</summary>
    [Authored, Needed]
    private Transform m_LineOfSightAnchor;

    /// <summary>In metres; -1 for no limit.</summary>
    [Authored]
    private float m_MaxLOSRange = UNLIMITED_RANGE;

    private readonly RayHit[] m_RaycastHits = new RayHit[10];

    public bool IsInLineOfSight(WorldObject worldObject)
    {
        if ((worldObject.GetActiveBehaviour<ShootableBehavior>() ?? worldObject.GetBehaviour<ShootableBehavior>()) is { IgnoreLineOfSight: true })
        {
            return true;
        }
        if (!Alive(worldObject.LineOfSightBoxCollider))
        {
            Devorni.LogError("There is no collider to check line of sight", worldObject);
            return true;
        }
        var box = worldObject.LineOfSightBoxCollider;
        var eyes = m_LineOfSightAnchor.Position;
        var layers = LayerConstants.LayerMasks.TERRAIN | LayerConstants.LayerMasks.OBSTACLES | LayerConstants.LayerMasks.COLLISION_DETECTION;
        var range = m_MaxLOSRange == UNLIMITED_RANGE ? float.PositiveInfinity : m_MaxLOSRange;
        var count = Queries.Ray(new Ray(eyes, (box.Bounds.Center - eyes).Normalized), m_RaycastHits, range, layers);
        var isFirst = count > 0 && RaycastHelper.GetClosestRaycastHit(m_RaycastHits, count).Collider == box;
        Array.Clear(m_RaycastHits);
        return isFirst || box.Bounds.Contains(eyes);
    }

    /// <summary>Stops the pup, as it sees its target now.</summary>
    public void OnCharacterInLineOfSight() => m_Character.StopMovement(false);
}
