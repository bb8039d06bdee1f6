using System;
using System.Collections.Generic;
using Engine.Assets;

namespace Engine.Objects;

/// <summary>Whether a scene takes the place of the others or joins them.</summary>
public enum LoadMode
{
    Single,
    Additive,
}

/// <summary>The scenes that are there. Scene 0 is the one the game starts with; it never unloads.</summary>
public static class Scenes
{
    private static readonly List<Scene> s_loaded = [];

    /// <summary>Each time the objects of a scene have come to life.</summary>
    public static event Action<Scene, LoadMode>? Loaded;

    public static event Action<Scene>? Unloaded;

    /// <summary>All loaded scenes, in the order in which they were loaded.</summary>
    public static IReadOnlyList<Scene> All => s_loaded;

    /// <summary>New objects go here.</summary>
    public static Scene Active { get; set; } = null!;

    /// <summary>Objects that outlive changes of scene.</summary>
    public static Scene Kept { get; private set; } = null!;

    /// <summary>The names of the game's scenes; a scene's place here is its build index.</summary>
    public static IReadOnlyList<string> BuildList { get; internal set; } = [];

    static Scenes() => Reset();

    public static Scene? Find(string name) => s_loaded.Find(scene => scene.Name == name);

    public static Scene CreateEmpty(string name)
    {
        var scene = new Scene(name) { IsLive = true };
        s_loaded.Add(scene);
        return scene;
    }

    /// <summary>Loads at once. Creation hooks have run when this returns; null when there is no such scene.</summary>
    public static Scene? Load(string name, LoadMode mode = LoadMode.Single) => SceneLoader.Load(name, mode);

    public static Scene? Load(int buildIndex, LoadMode mode = LoadMode.Single)
        => buildIndex >= 0 && buildIndex < BuildList.Count ? Load(BuildList[buildIndex], mode) : null;

    /// <summary>Loads in slices; done in a later frame than this one.</summary>
    public static AssetHandle<Scene> LoadAsync(string name, LoadMode mode = LoadMode.Single, int priority = 0)
        => SceneLoader.LoadAsync(name, mode, priority);

    /// <summary>Adds one that is too large to come to life in a single frame: its objects do so one after the other.</summary>
    public static AssetHandle<Scene> AddLarge(string name, int priority = 0) => SceneLoader.LoadAsync(name, LoadMode.Additive, priority, isLarge: true);

    /// <summary>Destroys all objects of a scene; done in a later frame than this one. Scene 0 stays.</summary>
    public static AssetHandle<Scene> UnloadAsync(Scene scene) => SceneLoader.UnloadAsync(scene);

    /// <summary>An active object by its exact name, in hierarchy order over all scenes, or null.</summary>
    [AliveOrNull]
    public static SceneObject? FindObject(string name)
    {
        foreach (var root in Roots())
        {
            if (FindActive(root, name) is { } found)
            {
                return found;
            }
        }
        return null;
    }

    /// <summary>All components of a type, base type or interface in all loaded scenes.</summary>
    public static List<T> FindComponents<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in Roots())
        {
            root.GetComponentsInChildren(found, includeInactive);
        }
        return found;
    }

    /// <summary>Calls a method of a named object; how platform stand-ins report back.</summary>
    public static bool SendMessage(string objectName, string method, string argument)
        => FindObject(objectName)?.SendMessage(method, argument) ?? false;

    /// <summary>Takes a scene whose objects are built and lets them all come to life together.</summary>
    internal static void GoLive(Scene scene, LoadMode mode)
    {
        Enter(scene);
        if (mode == LoadMode.Single)
        {
            Active = scene;
            Clock.OnScenesReplaced();
        }
        Lifecycle.GoLive(scene.RootList.ToArray());
        Guard.Raise(Loaded, scene, mode);
    }

    /// <summary>The same for one that joins the others, hook by hook.</summary>
    internal static IEnumerable<bool> GoLiveInSteps(Scene scene)
    {
        Enter(scene);
        foreach (var isLargeNext in Lifecycle.GoLiveInSteps(scene))
        {
            yield return isLargeNext;
        }
        if (scene.IsLive)
        {
            Guard.Raise(Loaded, scene, LoadMode.Additive);
        }
    }

    /// <summary>Destroys the objects of a scene now and forgets it.</summary>
    internal static void Remove(Scene scene)
    {
        foreach (var root in scene.RootList.ToArray())
        {
            Life.DestroyNow(root);
        }
        scene.IsLive = false;
        s_loaded.Remove(scene);
        if (Active == scene)
        {
            Active = s_loaded.Count > 0 ? s_loaded[^1] : Kept;
        }
        Guard.Raise(Unloaded, scene);
    }

    internal static void Reset()
    {
        s_loaded.Clear();
        Loaded = null;
        Unloaded = null;
        Kept = new Scene("Kept") { IsLive = true };
        Active = Kept;
        Hierarchy.NoteChange();
    }

    private static void Enter(Scene scene)
    {
        s_loaded.Add(scene);
        scene.IsLive = true;
        Hierarchy.NoteChange();
    }

    private static IEnumerable<SceneObject> Roots()
    {
        foreach (var scene in s_loaded.ToArray())
        {
            foreach (var root in scene.RootList.ToArray())
            {
                yield return root;
            }
        }
        foreach (var root in Kept.RootList.ToArray())
        {
            yield return root;
        }
    }

    private static SceneObject? FindActive(SceneObject thing, string name)
    {
        if (!thing.ActiveInHierarchy || thing.IsMissing)
        {
            return null;
        }
        if (thing.Name == name)
        {
            return thing;
        }
        foreach (var child in thing.Transform.ChildList)
        {
            if (FindActive(child.SceneObject, name) is { } found)
            {
                return found;
            }
        }
        return null;
    }
}
