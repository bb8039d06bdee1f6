using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Workshop;

/// <summary>What of this is left below a <see cref="ProductionSafeguard"/> in a released game.</summary>
public sealed class ProductionAvailability : SceneComponent
{
    [Authored]
    private List<Transform> _availableRoots;

    /// <summary>The rest has gone.</summary>
    public event Action OnProduction;

    /// <summary>These stay, with all below them and the way down to them. Without any this object is left alone, and empty.</summary>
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
