using System;
using System.Collections.Generic;

namespace Roded.Patterns;

/// <summary>Everything that one owner holds, so that all of it can be given back at once.</summary>
public sealed class Loans(object owner)
{
    private readonly List<IHolds> _held = [];

    public void Take(Holds what) => Take(what, true);

    /// <param name="lasts">The hold ends as soon as this is false.</param>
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

    /// <summary>Gives back only this one.</summary>
    public void GiveBack(IHolds what) => what?.GiveBack(owner);

    public void GiveBackAll()
    {
        _held.ForEach(GiveBack);
        _held.Clear();
    }
}
