using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Hardware;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Lays the pieces of a scene that passes by sideways or upwards, a little beyond the edges of the picture.</summary>
public class ViewportSpawningBehaviour : CameraBasedSpawningBehaviour
{
    /// <summary>The scene scrolls sideways; otherwise upwards.</summary>
    [Authored]
    protected bool m_IsSideScrolling = true;

    /// <summary>The distance from the camera to the scene, in metres.</summary>
    [Authored]
    protected float m_ViewportCameraDistance = 60;

    /// <summary>Metres beyond the edges.</summary>
    [Authored]
    protected float m_LoadThreshold = 40;

    [Authored]
    protected int m_WideScreenBufferOverride = 5;

    private float m_CameraStartLimit;
    private float m_CameraEndLimit;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (m_SpawnFirstObjectOnTrigger && DeviceInfo.IsWideScreen)
        {
            m_FollowingObjectBufferCount = m_WideScreenBufferOverride;
        }
    }

    public override void ActivateBehavior()
    {
        CacheCameraLimits();
        base.ActivateBehavior();
    }

    /// <summary>The camera stands still; the scene moves.</summary>
    public void CacheCameraLimits()
    {
        ResetMovementAnchor();
        if (Locator.Get<SandboxCameraService>()?.MainCamera is { } camera && Alive(m_SpawnAnchor))
        {
            m_CameraStartLimit = Along(camera.ViewportToWorld(new Vector3(0, 0, m_ViewportCameraDistance))) - m_LoadThreshold;
            m_CameraEndLimit = Along(camera.ViewportToWorld(new Vector3(m_IsSideScrolling ? 1 : 0, m_IsSideScrolling ? 0 : 1, m_ViewportCameraDistance))) + m_LoadThreshold;
        }
    }

    /// <summary>Brings the anchor back to its place; the pieces stay in theirs.</summary>
    public void ResetMovementAnchor()
    {
        if (!Alive(m_SpawnAnchor))
        {
            return;
        }
        SpawnedObjects.ForEach(piece => IfAlive(piece.WorldObject)?.Transform.SetParent(Transform));
        m_SpawnAnchor.LocalPosition = Vector3.Zero;
        SpawnedObjects.ForEach(piece => IfAlive(piece.WorldObject)?.Transform.SetParent(m_SpawnAnchor));
    }

    protected override void SpawnNewObject(AssetReference reference)
    {
        ResetMovementAnchor();
        base.SpawnNewObject(reference);
    }

    protected override void CheckSpawningLimits(CameraSpawnObject newest)
    {
        if (m_CameraEndLimit > Along(newest.CameraSpawnObjectController.EndLimit.Position))
        {
            SpawnNewObject(null);
        }
    }

    protected override void CheckRemovalLimits(CameraSpawnObject oldest)
    {
        if (m_CameraStartLimit > Along(oldest.CameraSpawnObjectController.EndLimit.Position))
        {
            RemoveSpawnedObject(oldest);
        }
    }

    private float Along(Vector3 place)
    {
        var local = m_SpawnAnchor.Parent is { } parent && Alive(parent) ? parent.ToLocal(place) : place;
        return m_IsSideScrolling ? local.X : local.Y;
    }
}
