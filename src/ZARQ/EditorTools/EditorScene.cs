using System.Collections.Generic;
using Engine.Objects;
using Engine.Screen.Pages;
using ZARQ.Worlds;

namespace ZARQ.EditorTools;

/// <summary>Places that somebody lays out together. An editor fills in its steps; in the game they do nothing.</summary>
public class EditorScene : DeveloperPage
{
    [Authored]
    protected List<Location> _locations = [];

    public virtual void LoadSandboxScenes()
    {
    }

    public virtual void ProcessSceneLoaded(Scene scene)
    {
    }

    public virtual void LockTopDownOrthographicSceneView()
    {
    }

    protected override void OnGui()
    {
    }
}
