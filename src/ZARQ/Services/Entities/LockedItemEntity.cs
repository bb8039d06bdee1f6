using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Entity;

/// <summary>Stands where something new opens, and knows where pup and camera stand then.</summary>
public sealed class LockedItemEntity : Entity
{
    [Authored, Needed]
    private Transform m_CharacterSpawnPoint;

    [Authored]
    private Transform m_VirtualCameraAnchor;

    [Authored]
    private Transform m_VirtualCameraLookAtAnchor;

    [Authored]
    private float m_EndPayoffDelay;

    public override EntityData Serialize()
    {
        SetId();
        return m_Data = new LockedItemEntityData(
            m_Id, Transform.Position, Transform.Euler, m_CharacterSpawnPoint.Position, m_CharacterSpawnPoint.Euler,
            PositionOf(m_VirtualCameraAnchor), PositionOf(m_VirtualCameraLookAtAnchor), m_EndPayoffDelay);
    }

    private static Vector3 PositionOf(Transform anchor) => Alive(anchor) ? anchor.Position : Vector3.Zero;
}
