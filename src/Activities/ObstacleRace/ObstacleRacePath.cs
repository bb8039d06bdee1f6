using System;
using Engine.Objects;
using Engine.Physics;
using Roded.Curves;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>A piece of the gorge. When a pup drives onto it, another one is laid at the far end.</summary>
public class ObstacleRacePath : SceneComponent, IDisposable
{
    /// <summary>The place of the next piece.</summary>
    [Authored, Needed]
    protected Transform m_EndPath;

    [Authored]
    protected BezierPath m_BezierPath;

    /// <summary>Known from the start to those that lie there already.</summary>
    [Authored]
    protected ObstacleRacePathManager m_PathManager;

    protected bool m_IsTriggered;

    public void SetManager(ObstacleRacePathManager manager) => m_PathManager = manager;

    public Transform GetEndPath() => m_EndPath;

    public void Dispose() => m_IsTriggered = false;

    protected override void OnTriggerEntered(Contact contact)
    {
        if (m_IsTriggered || !Alive(m_PathManager) || (1 << contact.Other.SceneObject.Layer & LayerConstants.LayerMasks.VEHICLE) == 0)
        {
            return;
        }
        m_IsTriggered = true;
        m_PathManager.DestroyPath(this);
        m_PathManager.CreatePath();
    }
}
