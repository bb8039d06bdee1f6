/*
 * Drops an object under gravity until it meets the terrain, then holds it there and tilts it. Each
 * update compares the pose with the remembered one; an unchanged pose means rest and costs no
 * ground search. Otherwise Fall asks the terrain helper for the ground height, adds gravity to the
 * velocity and either lowers the object or lands it.
 */
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Pausing;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Keeps a thing on the ground below it: it falls, lands, and leans with the slope.</summary>
public class FollowTerrainBehavior : SceneComponent
{
    /// <summary>Set down when the world object is set up.</summary>
    [Authored]
    protected bool m_SnapOnInit;

    [Authored, Needed]
    protected Transform m_ToMove;

    [Authored]
    protected Transform m_ToRotate;

    [Authored]
    protected bool m_DoRotate = true;

    [Authored]
    protected RigidBody m_RigidBody;

    [Authored]
    protected float m_CastOffset;

    [Authored]
    protected float m_GroundOffset;

    /// <summary>The ground is looked for below each of them.</summary>
    [Authored]
    protected List<Transform> m_Anchors = [];

    [Authored]
    protected bool m_IsStatic;

    /// <summary>Never falls, is always down.</summary>
    [Authored]
    protected bool m_DoSnap;

    private const float TILT_SPEED = 5;

    private Vector3 m_PreviousPosition;
    private Quaternion m_PreviousRotation;
    private float m_VelocityY;
    private bool m_StaticHasUpdated;

    public bool IsMoving => m_VelocityY != 0;

    public void Initialize()
    {
        if (m_SnapOnInit)
        {
            UpdateFollowTerrainBehaviour(0);
        }
    }

    public void UpdateFollowTerrainBehaviour(float deltaTime)
    {
        if (PauseManager.Instance.IsPaused || (m_IsStatic && m_StaticHasUpdated))
        {
            return;
        }
        var position = m_ToMove.Position;
        if (position == m_PreviousPosition && (!m_DoRotate || m_ToMove.Rotation == m_PreviousRotation))
        {
            m_VelocityY = 0;
        }
        else
        {
            (m_PreviousPosition, m_PreviousRotation) = (position, m_ToMove.Rotation);
            Fall(position, deltaTime);
        }
        // Set only past the pause check, so a static object that starts out paused still gets its
        // one update.
        m_StaticHasUpdated = true;
    }

    public void ResetRotation() => IfAlive(m_ToRotate)?.LocalRotation = Quaternion.Identity;

    /// <summary>The part that leans takes the lean over from the whole, which keeps only its heading.</summary>
    public void ResetParentRotation()
    {
        // Read before the whole is levelled: (10, 90, 5) leaves (0, 90, 0) on it and gives (10, 0,
        // 5) to the part.
        var angles = m_ToMove.Euler;
        m_ToMove.Euler = new Vector3(0, angles.Y, 0);
        m_ToRotate.LocalEuler = new Vector3(angles.X, 0, angles.Z);
    }

    private void Fall(Vector3 position, float deltaTime)
    {
        var ground = Snap(snapTilt: false, deltaTime).Y + m_GroundOffset;
        m_VelocityY += PhysicsWorld.Gravity.Y * deltaTime;
        // With gravity -10, a step of 0.1 and no speed yet, the velocity becomes -1 and height 5
        // becomes 4.9; ground at 4.95 lies above that, so the object lands at 4.95.
        var height = position.Y + m_VelocityY * deltaTime;
        if (m_DoSnap || ground > height)
        {
            m_VelocityY = 0;
            Snap(snapTilt: true, deltaTime);
            // Landing puts the object exactly at ground height, and that pose is the one
            // remembered, so an undisturbed object counts as resting at the next update.
            height = ground;
            (m_PreviousPosition, m_PreviousRotation) = (new Vector3(position.X, ground, position.Z), m_ToMove.Rotation);
        }
        var fallen = new Vector3(position.X, height, position.Z);
        if (Alive(m_RigidBody))
        {
            m_RigidBody.MovePosition(fallen);
        }
        else
        {
            m_ToMove.Position = fallen;
        }
    }

    private Vector3 Snap(bool snapTilt, float deltaTime)
        => FollowTerrainHelper.SnapToTerrain(m_ToMove, m_ToRotate, m_Anchors, m_DoRotate, snapTilt, inverseRootForward: false, deltaTime, TILT_SPEED, m_CastOffset, m_RigidBody);
}
