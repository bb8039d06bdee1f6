using System.Collections.Generic;

namespace Engine.Objects;

/// <summary>A set of objects that came together and goes together.</summary>
public sealed class Scene
{
    internal readonly List<SceneObject> RootList = [];

    internal Scene(string name, int buildIndex = -1)
    {
        Name = name;
        BuildIndex = buildIndex;
    }

    public string Name { get; }

    /// <summary>Its number in the list of the game's scenes; -1 for one made at run time.</summary>
    public int BuildIndex { get; }

    public IReadOnlyList<SceneObject> Roots => RootList;

    /// <summary>True from the moment its objects come to life until they are gone.</summary>
    public bool IsLoaded => IsLive;

    internal bool IsLive { get; set; }

    /// <summary>
    /// While the scene is being activated over several frames, the components that are active already. None of them is updated
    /// before all are.
    /// </summary>
    internal List<SceneComponent>? Waiting { get; set; }

    /// <summary>Moves an object here; it must have no parent.</summary>
    public void Add(SceneObject root) => Hierarchy.MoveToScene(root, this);

    public override string ToString() => Name;
}
