using System.Collections.Generic;
using Engine;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Puts other templates into a template while a scene is made. In the game it has nothing to do.</summary>
public class NestedPrefabSwapper : SceneComponent
{
    [Authored]
    public string ParentPath = "";

    [Authored]
    public string ToReplacePath = "";

    [Authored]
    public string ReplacementPath = "";

    [Authored]
    public string NameKeyword = "";

    [Authored]
    public List<SceneObject> RandomReplacements = [];

    protected override void OnCreated()
        => EngineLog.Error($"[Nested Prefab Swapper] This object in scene {IfAlive(Transform.Root)?.SceneObject.Name ?? "n/a"} should not exist at runtime! Delete it from the scene!");
}
