using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Objects;

namespace Roded.Initialization;

/// <summary>Makes what a module needs in every scene.</summary>
public static class InitializerUtility
{
    /// <summary>A copy of a built-in resource, or null when there is none.</summary>
    [AliveOrNull]
    public static T CreateResourceInstance<T>(string path) where T : EngineObject
    {
        var resource = string.IsNullOrEmpty(path) ? null : Resources.Load<T>(path);
        return Alive(resource) ? Life.Instantiate(resource) : null;
    }

    public static T[] Instantiate<T>(IEnumerable<T> targets) where T : EngineObject
        => (targets ?? []).Where(Alive).Select(static target => Life.Instantiate(target)).ToArray();

    public static void KeepAcrossSceneLoads(IEnumerable<SceneObject> targets)
    {
        foreach (var target in (targets ?? []).Where(Alive))
        {
            target.KeepAcrossScenes();
        }
    }
}
