using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Engine.Paths;

namespace ZARQ.GameScene;

/// <summary>The area in which one learns to play: some of its things are there only for that.</summary>
public sealed class FtuxSandboxAreaHandler : SandboxAreaHandler
{
    /// <summary>The ground one walks on meanwhile.</summary>
    [Authored]
    private PathSurface m_FtuxNavigationSurface;

    [Authored]
    private List<SceneObject> m_FtuxOnlyObjects = [];

    private PathSurface m_CurrentNavigationSurface;

    [AliveOrNull]
    public override PathSurface NavigationSurface => m_CurrentNavigationSurface;

    public void SetFtuxStatus(bool isFtux)
    {
        m_CurrentNavigationSurface = isFtux && Alive(m_FtuxNavigationSurface) ? m_FtuxNavigationSurface : m_NavigationSurface;
        m_FtuxOnlyObjects.ForEach(thing => thing.SetActive(isFtux));
    }

    [AliveOrNull]
    public T GetFtuxObjectOfType<T>() where T : SceneComponent
        => m_FtuxOnlyObjects.Select(static thing => thing.GetComponent<T>()).FirstOrDefault(static found => Alive(found));

    protected override void OnCreated()
    {
        base.OnCreated();
        IfAlive(m_FtuxNavigationSurface)?.ComponentEnabled = false;
        SetFtuxStatus(false);
    }
}
