using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>One of the pieces that are laid one after the other as the camera moves on, such as those of a track.</summary>
public class CameraSpawnObjectController : WorldObjectBaseController
{
    /// <summary>Closes the row while no other piece follows.</summary>
    [Authored]
    protected SceneObject m_LastSpawnObjectVisual;

    [Authored]
    protected Transform m_StartLimit;

    [Authored]
    protected Transform m_EndLimit;

    protected bool m_InstantiationCompleted;

    protected SceneComponent m_SpawnBehaviour;

    public SceneObject LastSpawnObjectVisual
    {
        set => m_LastSpawnObjectVisual = value;
    }

    public Transform StartLimit => m_StartLimit;

    public Transform EndLimit => m_EndLimit;

    public bool InstantiationCompleted => m_InstantiationCompleted;

    /// <summary>Who laid it.</summary>
    public SceneComponent SpawnBehaviour
    {
        set => m_SpawnBehaviour = value;
    }

    public bool EndVisualUpdated => false;

    public Vector3 LocalMidPoint => Vector3.Zero;

    public virtual void UpdateVisualsOnNewObjectSpawn()
    {
    }

    /// <summary>Its state ends with the next frame.</summary>
    protected void OnSetupDone()
    {
    }
}
