using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Puts a pup that touches the thing onto its seat.</summary>
public class CharacterToNearestAnchorBehavior : NavigateToBehaviour
{
    /// <summary>The first one counts.</summary>
    [Authored]
    protected List<Transform> m_AttachAnchors = [];

    [Authored]
    protected Collider m_CollisionDetector;

    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_CharacterToAnchorDuration = 0.25f;

    protected virtual void MoveVehicleToAnchor(Character character, Transform anchor)
    {
    }
}
