using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>
/// Lays the pieces of a track as far as they can be seen. The whole track moves back now and then, so that its vehicle never gets far from
/// the middle of the world.
/// </summary>
public class CullingGroupSpawningBehaviour : CameraBasedSpawningBehaviour
{
    [Authored]
    protected bool m_MoveWorldBack = true;

    /// <summary>The square of a distance in metres.</summary>
    [Authored]
    protected float m_MoveBackDistSqMagLimit = 400;

    /// <summary>Carries the track and its vehicle.</summary>
    [Authored]
    protected Transform m_WorldAnchor;

    [Authored]
    protected DynamicTrackCameraZone m_CameraZone;

    /// <summary>No more pieces at a time.</summary>
    [Authored]
    protected int m_MaxInGameLimit = 10;

    private Vector3 m_DefaultPosition;
    private bool m_CheckRemoval;

    // The first of them are laid before the camera has come.
    private bool m_HasSeenRow;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_MoveWorldBack &= Alive(m_WorldAnchor);
        m_DefaultPosition = m_MoveWorldBack ? m_WorldAnchor.LocalPosition : Vector3.Zero;
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_IsRunning && m_MoveWorldBack)
        {
            MoveBack();
        }
        else if (!m_IsRunning && m_CheckRemoval)
        {
            RemovalCheck();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        (m_CheckRemoval, m_HasSeenRow) = (false, false);
        if (m_MoveWorldBack)
        {
            IfAlive(m_WorldAnchor)?.LocalPosition = m_DefaultPosition;
        }
    }

    /// <summary>Stops laying the track. Pieces that are left behind are still removed.</summary>
    public void OnEndTriggered()
    {
        (m_IsRunning, m_CheckRemoval) = (false, true);
        UpdateEndVisualsOfAllSpawnObjects();
        IfAlive(GetLatestSpawnObject()?.CameraSpawnObjectController)?.UpdateVisualsOnNewObjectSpawn();
    }

    /// <summary>The vehicle has jumped, and the track with it: the camera neither glides nor blends across that.</summary>
    public void CutCamera() => IfAlive(IfAlive(m_CameraZone)?.VirtualCamera)?.IsCut = true;

    protected override void CheckSpawningLimits(CameraSpawnObject newest)
    {
        if (SpawnedObjects.Count < m_MaxInGameLimit && newest.WorldObject.IsVisibleOnScreen(allVisible: false))
        {
            SpawnNewObject(null);
        }
    }

    protected override void CheckRemovalLimits(CameraSpawnObject oldest)
    {
        var isVisible = oldest.WorldObject.IsVisibleOnScreen(allVisible: false);
        m_HasSeenRow |= isVisible;
        if (!isVisible && m_HasSeenRow)
        {
            RemoveSpawnedObject(oldest);
        }
    }

    private void MoveBack()
    {
        if (IfAlive(IfAlive(m_CameraZone)?.MovementHandler)?.Vehicle is not { } vehicle || !Alive(vehicle))
        {
            return;
        }
        var parent = m_WorldAnchor.Parent;
        var way = (Alive(parent) ? parent.ToLocal(vehicle.Transform.Position) : vehicle.Transform.Position) - m_DefaultPosition;
        if (way.LengthSquared >= m_MoveBackDistSqMagLimit)
        {
            var before = m_WorldAnchor.Position;
            m_WorldAnchor.LocalPosition -= new Vector3(0, 0, way.Z);
            Picture.Shift(m_WorldAnchor, m_WorldAnchor.Position - before);
            CutCamera();
        }
    }
}
