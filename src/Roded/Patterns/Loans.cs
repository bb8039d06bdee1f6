using System;
using System.Collections.Generic;

namespace Roded.Patterns;

/// <summary>Everything that somebody has borrowed, so that it comes back together, however he ends.</summary>
public sealed class Loans(object owner)
{
    private readonly List<IHolds> _held = [];

    public void Take(Holds what) => Take(what, true);

    /// <param name="lasts">It comes back sooner, as soon as this no longer holds.</param>
    public void Take<T>(Holds<T> what, T value, Func<bool> lasts = null)
    {
        if (what is null)
        {
            return;
        }
        what.Take(owner, value, lasts);
        if (!_held.Contains(what))
        {
            _held.Add(what);
        }
    }

    /// <summary>Sooner than the others.</summary>
    public void GiveBack(IHolds what) => what?.GiveBack(owner);

    public void GiveBackAll()
    {
        _held.ForEach(GiveBack);
        _held.Clear();
    }
}
