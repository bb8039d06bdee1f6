using System.Threading;

namespace Engine.Objects;

/// <summary>Moves objects to other parents and scenes, and updates everything that depends on it.</summary>
internal static class Hierarchy
{
    private static int s_version;

    /// <summary>Changes with each new or removed object or component, parent, name and order, for code that keeps what it has found.</summary>
    public static int Version => s_version;

    /// <summary>Templates are built beside the game too.</summary>
    public static void NoteChange() => Interlocked.Increment(ref s_version);

    public static void SetParent(Transform child, Transform? parent, bool keepWorldPose)
    {
        if (Alive(parent) && parent.IsChildOf(child))
        {
            EngineLog.Error($"{child.SceneObject.Name} can't be put below itself.", child);
            return;
        }
        if (child.SceneObject.IsDestroyRequested)
        {
            return;
        }

        NoteChange();
        var thing = child.SceneObject;
        var newParent = parent is { IsMissing: false } ? parent : null;
        var scene = newParent is not null ? newParent.SceneObject.Scene : thing.Scene;
        if (child.ParentOrNull == newParent && thing.Scene == scene && Listed(child))
        {
            return;
        }

        Unlist(child);
        child.AttachTo(newParent, keepWorldPose);
        if (newParent is not null)
        {
            newParent.ChildList.Add(child);
            ChildrenChanged(newParent);
        }
        else
        {
            scene?.RootList.Add(thing);
        }
        SetScene(thing, scene);
        if (thing.IsMissing)
        {
            // The old parent is being destroyed. An object that was moved away from it survives.
            Doom(thing, false);
        }
        Lifecycle.OnActivityChanged(thing);
    }

    /// <summary>Puts an object without a parent at the top of a scene.</summary>
    public static void MoveToScene(SceneObject thing, Scene scene)
    {
        NoteChange();
        Unlist(thing.Transform);
        thing.Transform.AttachTo(null, keepWorldPose: thing.Transform.ParentOrNull is not null);
        scene.RootList.Add(thing);
        SetScene(thing, scene);
        Lifecycle.OnActivityChanged(thing);
    }

    /// <summary>Takes it off its parent's or its scene's list. The object itself still knows where it was.</summary>
    public static void Unlist(Transform child)
    {
        if (child.ParentOrNull is { } parent)
        {
            if (parent.ChildList.Remove(child))
            {
                ChildrenChanged(parent);
            }
        }
        else
        {
            child.SceneObject.Scene?.RootList.Remove(child.SceneObject);
        }
    }

    public static void Doom(SceneObject thing, bool doomed)
    {
        NoteChange();
        foreach (var component in thing.ComponentList)
        {
            component.MarkDoomed(doomed);
            if (!doomed)
            {
                // Its first frame may have come while it was going down.
                Lifecycle.QueueStart(component);
            }
        }
        foreach (var child in thing.Transform.ChildList)
        {
            child.SceneObject.MarkDoomed(doomed);
            Doom(child.SceneObject, doomed);
        }
        if (!doomed)
        {
            thing.MarkDoomed(false);
        }
    }

    public static void ChildrenChanged(Transform parent)
    {
        if (!parent.SceneObject.ActiveInHierarchy)
        {
            return;
        }
        var components = parent.SceneObject.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i].IsRunning && ComponentHooks.Of(components[i]).HearsChildren)
            {
                Guard.Run(components[i], static c => c.OnChildrenChanged());
            }
        }
    }

    private static bool Listed(Transform child)
        => child.ParentOrNull is { } parent ? parent.ChildList.Contains(child)
            : child.SceneObject.Scene?.RootList.Contains(child.SceneObject) ?? false;

    private static void SetScene(SceneObject thing, Scene? scene)
    {
        if (thing.Scene == scene)
        {
            return;
        }
        thing.Scene = scene;
        foreach (var child in thing.Transform.ChildList)
        {
            SetScene(child.SceneObject, scene);
        }
    }
}
