/*
 * Keeps enabled colliders in a search tree and gathers those that moved, so that Sync updates each
 * leaf once however often its collider moved in between. Colliders enter and leave through Add and
 * Remove, and report moves through OnMoved.
 */
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Physics;

/// <summary>All colliders that are switched on, kept where they are now.</summary>
internal static class ColliderSet
{
    private static readonly List<Collider> s_moved = [];

    /// <summary>Bring it up to date with <see cref="Sync"/> before asking it.</summary>
    public static BoxTree<Collider> Tree { get; } = new();

    public static void Add(Collider collider)
    {
        collider.TreeLeaf = Tree.Add(collider, collider.Bounds);
        // A new collider is listed too, so that the next Sync hands it to Touching.
        OnMoved(collider);
    }

    public static void Remove(Collider collider)
    {
        if (collider.TreeLeaf >= 0)
        {
            Tree.Remove(collider.TreeLeaf);
            // Cleared before the others are told; a second Remove then does nothing.
            collider.TreeLeaf = -1;
            Simulation.OnRemoved(collider);
            Touching.OnRemoved(collider);
        }
    }

    public static void OnMoved(Collider collider)
    {
        if (!collider.IsListedAsMoved)
        {
            collider.IsListedAsMoved = true;
            s_moved.Add(collider);
        }
    }

    public static void Sync()
    {
        foreach (var collider in s_moved)
        {
            collider.IsListedAsMoved = false;
            // Removed colliders stay listed until here and are skipped by their leaf of -1.
            if (collider.TreeLeaf >= 0)
            {
                Tree.Move(collider.TreeLeaf, collider.Bounds);
                Touching.Consider(collider);
            }
        }
        s_moved.Clear();
    }

    public static void Reset()
    {
        Tree.Clear();
        s_moved.Clear();
    }
}
