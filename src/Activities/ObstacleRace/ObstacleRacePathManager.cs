using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lays the pieces of the gorge ahead, and removes those behind.</summary>
public class ObstacleRacePathManager : SceneComponent, IDisposable
{
    private const int MAX_PATHS = 5;

    [Authored, Needed]
    protected SceneObject m_Path;

    /// <summary>The pieces that lie there from the start.</summary>
    [Authored]
    protected List<ObstacleRacePath> m_AllInitialPaths = [];

    /// <summary>The last of them, where the first new one is laid.</summary>
    [Authored, Needed]
    protected ObstacleRacePath m_InitialPath;

    [Authored, Needed]
    protected Transform m_PathAnchor;

    // The oldest first.
    protected readonly List<ObstacleRacePath> m_CurrentPaths = [];
    protected Transform m_EndPathAnchor;
    protected bool m_IsRunning;

    private Transform End => IfAlive(m_EndPathAnchor) ?? m_InitialPath.GetEndPath();

    public Vector3 GetEndPosition() => End.Position;

    public void StartPathCreation() => m_IsRunning = true;

    public void StopPathCreation() => m_IsRunning = false;

    public void CreatePath()
    {
        var piece = Instantiate(m_Path, End.Position, End.Rotation, m_PathAnchor);
        piece.SetActive(true);
        var path = piece.GetComponent<ObstacleRacePath>();
        path.SetManager(this);
        m_EndPathAnchor = path.GetEndPath();
        m_CurrentPaths.Add(path);
    }

    /// <summary>Called when the pup drives onto a piece: the oldest one is far behind, and can be removed.</summary>
    public void DestroyPath(ObstacleRacePath path)
    {
        if (m_CurrentPaths.Count >= MAX_PATHS && m_CurrentPaths.Contains(path))
        {
            DestroyFirstPath();
        }
    }

    public void DestroyFirstPath()
    {
        if (m_CurrentPaths.Count > 0)
        {
            var oldest = m_CurrentPaths[0];
            m_CurrentPaths.RemoveAt(0);
            if (Alive(oldest))
            {
                Destroy(oldest.SceneObject);
            }
        }
    }

    public void DestroyAllPaths()
    {
        while (m_CurrentPaths.Count > 0)
        {
            DestroyFirstPath();
        }
    }

    public void Dispose()
    {
        StopPathCreation();
        m_EndPathAnchor = null;
        m_AllInitialPaths.ForEach(static path => IfAlive(path)?.Dispose());
        DestroyAllPaths();
    }
}
