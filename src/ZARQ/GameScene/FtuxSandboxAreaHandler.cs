using System.Collections.Generic;
using Engine.Objects;
using Engine.Paths;

namespace ZARQ.GameScene;

/// <summary>The area in which one learns to play: some of its things are there only for that.</summary>
public sealed class FtuxSandboxAreaHandler : SandboxAreaHandler
{
    [Authored]
    private List<SceneObject> m_FtuxOnlyObjects = [];

    public void SetFtuxStatus(bool isFtux)
    {
    }

    [AliveOrNull]
    public T GetFtuxObjectOfType<T>() where T : SceneComponent => null;
}
