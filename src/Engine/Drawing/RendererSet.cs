using System.Collections.Generic;

namespace Engine.Drawing;

/// <summary>
/// All renderers that are switched on, sorted by layer and place, so that the time for a picture depends on the things in
/// it and not on the whole town. A few kinds of renderers can't tell when their bounds change, and are checked one by one.
/// </summary>
internal static class RendererSet
{
    private static readonly List<Renderer> s_all = [];
    private static readonly List<Entry> s_restless = [];
    private static readonly List<Renderer> s_moved = [];

    // Marked with their layers: the whole town may lie before the camera of the interface, which looks at few things.
    private static readonly Numbers.BoxTree<Entry> s_tree = new();

    /// <summary>A struct, as lists of it are filled without checking the type of each renderer, which is slow for thousands.</summary>
    public readonly record struct Entry(Renderer Renderer);

    public static IReadOnlyList<Renderer> All => s_all;

    public static void Add(Renderer renderer)
    {
        if (renderer.Place < 0)
        {
            renderer.Place = s_all.Count;
            s_all.Add(renderer);
            OnMoved(renderer);
            LookAtStandIns(renderer);
        }
    }

    public static void Remove(Renderer renderer)
    {
        // A renderer from before a fresh start is on no list any more.
        if (renderer.Place < 0 || renderer.Place >= s_all.Count || s_all[renderer.Place] != renderer)
        {
            return;
        }
        s_all[^1].Place = renderer.Place;
        s_all[renderer.Place] = s_all[^1];
        s_all.RemoveAt(s_all.Count - 1);
        renderer.Place = -1;
        LeaveTree(renderer);
        LeaveRestless(renderer);
        LookAtStandIns(renderer);
    }

    public static void OnMoved(Renderer renderer)
    {
        if (renderer.Place >= 0 && !renderer.IsListedAsMoved)
        {
            renderer.IsListedAsMoved = true;
            s_moved.Add(renderer);
        }
    }

    /// <summary>A mesh that is shown was changed, and will be again.</summary>
    public static void OnReshaped(Mesh mesh)
    {
        foreach (var renderer in s_all)
        {
            if (renderer is MeshRenderer shown && shown.Mesh == mesh)
            {
                OnMoved(renderer);
            }
        }
    }

    /// <summary>Adds all on some layers that may be in sight, and apart from them those that are for sure.</summary>
    public static void Find(in Frustum frustum, int layers, List<Entry> into, List<Entry> certain)
    {
        Sync();
        s_tree.Find(frustum, into, certain, layers);
        foreach (var entry in s_restless)
        {
            if ((layers >> entry.Renderer.SceneObject.Layer & 1) != 0)
            {
                into.Add(entry);
            }
        }
    }

    public static void Reset()
    {
        s_all.Clear();
        s_restless.Clear();
        s_moved.Clear();
        s_tree.Clear();
    }

    /// <summary>
    /// Updates the places of all renderers. Called for each picture even without a camera, so that no destroyed renderers stay
    /// in memory.
    /// </summary>
    public static void Sync()
    {
        // Measuring one may move another.
        for (var i = 0; i < s_moved.Count; i++)
        {
            var renderer = s_moved[i];
            renderer.IsListedAsMoved = false;
            if (renderer.Place < 0)
            {
                continue;
            }
            if (renderer.StandsInFor is { Place: >= 0 })
            {
                // While the finer renderer that it stands in for is listed, nobody looks for this one.
                LeaveTree(renderer);
                LeaveRestless(renderer);
                continue;
            }
            if (!renderer.TellsWhenItMoves)
            {
                LeaveTree(renderer);
                if (renderer.RestlessPlace < 0)
                {
                    renderer.RestlessPlace = s_restless.Count;
                    s_restless.Add(new Entry(renderer));
                }
                continue;
            }
            LeaveRestless(renderer);
            if (renderer is MeshRenderer { Mesh: { } mesh })
            {
                mesh.IsRelied = true;
            }
            if (renderer.TreeLeaf < 0)
            {
                renderer.TreeLeaf = s_tree.Add(new Entry(renderer), renderer.Bounds);
            }
            else
            {
                s_tree.Move(renderer.TreeLeaf, renderer.Bounds);
            }
            s_tree.Mark(renderer.TreeLeaf, 1 << renderer.SceneObject.Layer);
        }
        s_moved.Clear();
    }

    // Once the renderer that others stand in for has gone, those others must be found by themselves.
    private static void LookAtStandIns(Renderer renderer)
    {
        foreach (var level in IfAlive(renderer.Details)?.Levels ?? [])
        {
            if (renderer.PlaceInDetails < level.Renderers.Count && level.Renderers[renderer.PlaceInDetails] is { } other && other.StandsInFor == renderer)
            {
                OnMoved(other);
            }
        }
    }

    private static void LeaveTree(Renderer renderer)
    {
        if (renderer.TreeLeaf >= 0)
        {
            s_tree.Remove(renderer.TreeLeaf);
            renderer.TreeLeaf = -1;
        }
    }

    private static void LeaveRestless(Renderer renderer)
    {
        if (renderer.RestlessPlace >= 0)
        {
            s_restless[^1].Renderer.RestlessPlace = renderer.RestlessPlace;
            s_restless[renderer.RestlessPlace] = s_restless[^1];
            s_restless.RemoveAt(s_restless.Count - 1);
            renderer.RestlessPlace = -1;
        }
    }
}
