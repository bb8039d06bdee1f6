using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.WorldObjects;

/// <summary>Keeps a thing on the ground below it: it falls, lands, and leans with the slope.</summary>
public class FollowTerrainBehavior : SceneComponent
{
    /// <summary>Set down when the world object is set up.</summary>
    [Authored]
    protected bool m_SnapOnInit;

    [Authored]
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

    public bool SnapOnInit => m_SnapOnInit;

    public bool IsMoving => false;

    public void Initialize()
    {
    }

    public void UpdateFollowTerrainBehaviour(float deltaTime)
    {
    }

    public void ResetRotation()
    {
    }

    public void ResetParentRotation()
    {
    }
}
