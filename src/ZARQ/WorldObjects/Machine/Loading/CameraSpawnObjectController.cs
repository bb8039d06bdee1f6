using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A piece of a row that is laid as the camera moves on, such as that of a track.</summary>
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

    private bool m_EndStateOnUpdate;

    public SceneObject LastSpawnObjectVisual
    {
        set => m_LastSpawnObjectVisual = value;
    }

    public Transform StartLimit => m_StartLimit;

    public Transform EndLimit => m_EndLimit;

    public bool InstantiationCompleted => m_InstantiationCompleted;

    /// <summary>The behaviour that has laid this object.</summary>
    public SceneComponent SpawnBehaviour
    {
        set => m_SpawnBehaviour = value;
    }

    public bool EndVisualUpdated { get; private set; }

    public Vector3 LocalMidPoint => Alive(m_StartLimit) && Alive(m_EndLimit) ? (m_StartLimit.LocalPosition + m_EndLimit.LocalPosition) / 2 : Vector3.Zero;

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (m_EndStateOnUpdate)
        {
            m_EndStateOnUpdate = false;
            _worldObject.ForceEndCurrentState();
        }
    }

    public virtual void UpdateVisualsOnNewObjectSpawn()
    {
        EndVisualUpdated = true;
        IfAlive(m_LastSpawnObjectVisual)?.SetActive(false);
    }

    /// <summary>Ends the current state in the next frame.</summary>
    protected void OnSetupDone() => m_EndStateOnUpdate = true;
}
