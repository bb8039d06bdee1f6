using System;

namespace ZARQ.WorldObjects;

/// <summary>Makes the thing something to throw a net over.</summary>
public class NettableBehavior : ShootableBehavior
{
    /// <summary>What it blocks is free.</summary>
    public event Action OnPathCompleted
    {
        add { }
        remove { }
    }

    public bool IsPathComplete => false;

    public virtual void OnNettingComplete()
    {
    }
}
