/*
 * Turns scene files into plans and plans into live scenes, at once or spread over several calls,
 * and takes scenes away again. A load by name first looks for a scene with build index 0 that is
 * still there and goes back to it; otherwise it finds the file, has the objects built, enters them
 * in a new scene and only then lets that go live. The asynchronous methods hand their work to
 * Loading and answer through a handle, which may be released before the work is done.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Content;
using Engine.Objects;

namespace Engine.Assets;

/// <summary>Makes scene files known to the list of resources, so that they are found and checked; scenes are loaded by name.</summary>
internal sealed class SceneFileReader : AssetReader
{
    public const string Ending = ".scene.json";

    public override string[] Endings => [Ending];

    public override Type[] Makes => [typeof(TemplatePlan)];

    /// <summary>
    /// The result is a plan from which objects are built later, not a scene. The wanted type isn't
    /// looked at, as Makes names only one.
    /// </summary>
    public override object Read(AssetFile file, Type wanted)
    {
        var plan = TreeReader.ReadScene(file);
        plan.ReadAhead();
        return plan;
    }
}

/// <summary>Builds scenes from content: all objects first, in slices, then all their hooks in one frame.</summary>
internal static class SceneLoader
{
    public static Scene? Load(string name, LoadMode mode)
    {
        if (FindFirst(name) is { } first)
        {
            Return(first, mode);
            return first;
        }
        if (FindFile(name) is not { } entry)
        {
            return null;
        }
        try
        {
            var scene = NewScene(name);
            // Reading and building come before GoLive, so content that fails here leaves the
            // present scenes in place, even with LoadMode.Single.
            var builder = new TreeBuilder((TemplatePlan)new Reading(entry, typeof(TemplatePlan)).Take());
            builder.Finish();
            GoLive(scene, builder.Roots, mode);
            return scene;
        }
        catch (ContentException exception)
        {
            ContentProblems.Report(exception.Message);
            return null;
        }
    }

    public static AssetHandle<Scene> LoadAsync(string name, LoadMode mode, int priority, bool isLarge = false)
    {
        var handle = new AssetHandle<Scene>(static released => Unload(released.Result!));
        if (FindFirst(name) is { } first)
        {
            Loading.Add(new Loading.Work(priority, () =>
            {
                // The handle may have been released between the call and this work; then the other
                // scenes must stay as they are.
                if (handle.IsValid)
                {
                    Return(first, mode);
                    handle.Succeed(first);
                }
                return true;
            })
            { Handle = handle });
            return handle;
        }
        if (FindFile(name) is not { } entry)
        {
            // Failing a frame later lets the caller have the handle before it fails.
            Loading.NextFrame(() => handle.Fail($"There is no scene \"{name}\"."));
            return handle;
        }
        Loading.AddTree(entry, priority, handle, roots =>
        {
            var scene = NewScene(name);
            if (isLarge)
            {
                return GoLiveInSteps(scene, roots, handle).GetEnumerator();
            }
            GoLive(scene, roots, mode);
            handle.Succeed(scene);
            return null;
        });
        return handle;
    }

    /// <summary>
    /// As an iterator, it does nothing until its first step is asked for. The handle is checked
    /// after each step, so a release stops the rest.
    /// </summary>
    private static IEnumerable<bool> GoLiveInSteps(Scene scene, IReadOnlyList<SceneObject> roots, AssetHandle<Scene> handle)
    {
        Fill(scene, roots);
        foreach (var isLargeNext in Scenes.GoLiveInSteps(scene))
        {
            if (!handle.IsValid)
            {
                // The handle was released while the scene was loading.
                UnloadAsync(scene);
                yield break;
            }
            yield return isLargeNext;
        }
        // Another load may have unloaded this scene between two steps, so reaching the end doesn't
        // prove that it is live.
        if (scene.IsLive)
        {
            handle.Succeed(scene);
        }
        else
        {
            handle.Fail($"\"{scene.Name}\" was taken away before it was there.");
        }
    }

    public static AssetHandle<Scene> UnloadAsync(Scene scene)
    {
        var handle = new AssetHandle<Scene>();
        // Counted once, so objects added later can't prolong the work. With build index 0 the
        // count is zero: nothing is destroyed, yet the handle succeeds.
        var left = scene.BuildIndex != 0 ? scene.RootList.Count : 0;
        var ending = default(Queue<SceneComponent>);
        Loading.Add(new Loading.Work(0, () =>
        {
            // Filled at the first call only. With one component that has more to do twice and
            // three roots, calls 1 to 3 end the component, 4 to 6 destroy the roots and 7 unloads
            // the scene.
            ending ??= left > 0 ? FindEnding(scene) : [];
            if (ending.TryPeek(out var first))
            {
                // Stays false unless a living component says that it has more to do, so a
                // destroyed one leaves the queue.
                var isEnding = false;
                Guard.Run(first, component => isEnding = Alive(component) && ((IEndsInSteps)component).EndNext());
                if (!isEnding)
                {
                    ending.Dequeue();
                }
                return false;
            }
            // Objects are destroyed one after the other, as a whole area would take too long for one frame. Objects that are moved
            // to another scene meanwhile stay.
            if (left-- > 0 && scene.RootList is [var next, ..])
            {
                Life.DestroyNow(next);
                return false;
            }
            Unload(scene);
            handle.Succeed(scene);
            return true;
        })
        { IsUnload = true, Handle = handle });
        return handle;
    }

    private static Queue<SceneComponent> FindEnding(Scene scene)
        => new(scene.RootList.SelectMany(static root => root.GetComponentsInChildren<IEndsInSteps>(includeInactive: true)).Cast<SceneComponent>());

    private static ContentFiles.Entry? FindFile(string name)
    {
        var entry = (AssetKeys.PathOf(name) is { } path ? ContentFiles.Find(path) : []).FirstOrDefault(static file => file.Ending == SceneFileReader.Ending);
        if (entry is null)
        {
            EngineLog.Error($"There is no scene \"{name}\".");
        }
        return entry;
    }

    /// <summary>
    /// A name outside the build list gets index -1, which counts as an ordinary scene that can be
    /// unloaded.
    /// </summary>
    private static Scene NewScene(string name) => new(name, Scenes.BuildList.ToList().IndexOf(name));

    private static void GoLive(Scene scene, IReadOnlyList<SceneObject> roots, LoadMode mode)
    {
        if (mode == LoadMode.Single)
        {
            UnloadAll();
        }
        Fill(scene, roots);
        Scenes.GoLive(scene, mode);
    }

    private static void Fill(Scene scene, IReadOnlyList<SceneObject> roots)
    {
        foreach (var root in roots)
        {
            scene.RootList.Add(root);
            SetScene(root, scene);
        }
    }

    private static void UnloadAll()
    {
        // Walks a copy, as Unload removes scenes meanwhile.
        foreach (var scene in Scenes.All.ToArray())
        {
            Unload(scene);
        }
    }

    // The scene that the game began with never went, so loading it again only leads back to it.
    private static Scene? FindFirst(string name) => Scenes.All.FirstOrDefault(scene => scene.BuildIndex == 0 && scene.Name == name);

    private static void Return(Scene first, LoadMode mode)
    {
        if (mode == LoadMode.Single)
        {
            UnloadAll();
            Scenes.Active = first;
            // Makes Clock.SceneTime start again from zero, though the first scene itself isn't
            // new.
            Clock.OnScenesReplaced();
        }
    }

    private static void SetScene(SceneObject thing, Scene scene)
    {
        thing.Scene = scene;
        foreach (var child in thing.Transform.ChildList)
        {
            SetScene(child.SceneObject, scene);
        }
    }

    // The first scene contains the objects that started everything else, so it is never unloaded.
    private static void Unload(Scene scene)
    {
        // A scene that is no longer loaded is passed over, so unloading twice does no harm.
        if (scene.BuildIndex != 0 && scene.IsLoaded)
        {
            Scenes.Remove(scene);
        }
    }
}
