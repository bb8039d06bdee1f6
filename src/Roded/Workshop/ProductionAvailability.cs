using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Workshop;

/// <summary>Names the objects below a <see cref="ProductionSafeguard"/> that a released game keeps.</summary>
public sealed class ProductionAvailability : SceneComponent
{
    [Authored]
    private List<Transform> _availableRoots;

    /// <summary>The rest has gone.</summary>
    public event Action OnProduction;

    /// <summary>The objects that stay, with everything below them and their parents. Without any, this object stays alone, and empty.</summary>
    public List<Transform> AvailableRoots => _availableRoots ??= [];

    public void Execute()
    {
        if (AvailableRoots.Count == 0)
        {
            foreach (var child in Transform.Children)
            {
                DestroyNow(child.SceneObject);
            }
        }
        else if (!AvailableRoots.Contains(Transform))
        {
            Prune(Transform);
        }
        OnProduction?.Invoke();
    }

    private void Prune(Transform node)
    {
        if (!AvailableRoots.Exists(node.IsOneWith))
        {
            DestroyNow(node.SceneObject);
            return;
        }
        foreach (var child in node.Children)
        {
            Prune(child);
        }
    }
}
