using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Patterns;

/// <summary>Everything that one owner holds or has begun, so that all of it can be given back and undone at once.</summary>
public sealed class Loans(object owner)
{
    private readonly List<IHolds> _held = [];
    private readonly List<Action> _undoings = [];

    /// <summary>To be done once, when everything ends, however often it is asked for.</summary>
    public void AtEnd(Action undo)
    {
        _undoings.Remove(undo);
        _undoings.Add(undo);
    }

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

    /// <summary>Undoes what was begun until now, the newest first. What is begun meanwhile lasts until the next end.</summary>
    public void UndoAll()
    {
        if (_undoings.Count == 0)
        {
            return;
        }
        var undoings = _undoings.ToArray();
        _undoings.Clear();
        for (var i = undoings.Length - 1; i >= 0; i--)
        {
            Guard.Run(undoings[i]);
        }
    }

    public void GiveBackAll()
    {
        _held.ForEach(GiveBack);
        _held.Clear();
    }
}
