using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Paths;

/// <summary>All agents, and quickly those near a place, so that nobody looks round for the whole town.</summary>
internal sealed class PathCrowd
{
    private const float CellSize = 6;

    // One of so many that stand is looked at in each frame: a gate may have closed on it.
    private const int FramesPerLook = 20;

    private readonly Dictionary<(int, int), List<PathAgent>> _cells = [];
    private readonly List<PathAgent> _near = [];
    private readonly List<PathAgent> _woken = [];
    private readonly List<PathAgent> _standing = [];
    private float _widest;
    private int _lastOrder;
    private int _lookedAt;

    /// <summary>All agents that move or have just been moved, in the order in which they were switched on. All others take no time.</summary>
    public List<PathAgent> Moving { get; } = [];

    public void Add(PathAgent agent)
    {
        agent.Order = ++_lastOrder;
        _woken.Add(agent);
    }

    public void Remove(PathAgent agent)
    {
        StopStanding(agent);
        _woken.Remove(agent);
        Moving.Remove(agent);
        if (agent.Cell is { } cell)
        {
            _cells[cell].Remove(agent);
            agent.Cell = null;
        }
    }

    /// <summary>Adds an agent that stood still and has to move now.</summary>
    public void WakeUp(PathAgent agent)
    {
        if (StopStanding(agent))
        {
            _woken.Add(agent);
        }
    }

    /// <summary>Once a frame, before they move: notes where each of them is.</summary>
    public void Sort()
    {
        for (var i = (_standing.Count + FramesPerLook - 1) / FramesPerLook; i > 0; i--)
        {
            WakeUp(_standing[_lookedAt++ % _standing.Count]);
        }
        foreach (var agent in _woken)
        {
            var place = Moving.Count;
            while (place > 0 && Moving[place - 1].Order > agent.Order)
            {
                place--;
            }
            Moving.Insert(place, agent);
        }
        _woken.Clear();
        foreach (var agent in Moving)
        {
            _widest = MathF.Max(_widest, agent.Radius);
            var cell = CellOf(agent.Transform.Position);
            if (agent.Cell == cell)
            {
                continue;
            }
            if (agent.Cell is { } before)
            {
                _cells[before].Remove(agent);
            }
            agent.Cell = cell;
            if (!_cells.TryGetValue(cell, out var inside))
            {
                _cells[cell] = inside = [];
            }
            inside.Add(agent);
        }
    }

    /// <summary>Once a frame, after they have moved: those that stand are left alone until somebody wants something of them.</summary>
    public void LetStand()
    {
        var kept = 0;
        for (var i = 0; i < Moving.Count; i++)
        {
            var agent = Moving[i];
            if (agent.Stands)
            {
                agent.StandingPlace = _standing.Count;
                _standing.Add(agent);
            }
            else
            {
                Moving[kept++] = agent;
            }
        }
        Moving.RemoveRange(kept, Moving.Count - kept);
    }

    /// <summary>All agents that may be within a distance, in their order. The next call fills the same list.</summary>
    public List<PathAgent> Near(Vector3 place, float distance)
    {
        _near.Clear();
        var reach = new Vector3(distance + _widest + 1, 0, distance + _widest + 1);
        var (left, back) = CellOf(place - reach);
        var (right, front) = CellOf(place + reach);
        for (var z = back; z <= front; z++)
        {
            for (var x = left; x <= right; x++)
            {
                if (_cells.TryGetValue((x, z), out var cell))
                {
                    _near.AddRange(cell);
                }
            }
        }
        _near.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        return _near;
    }

    public void Clear()
    {
        Moving.Clear();
        _woken.Clear();
        _standing.Clear();
        _cells.Clear();
        (_widest, _lookedAt) = (0, 0);
    }

    private bool StopStanding(PathAgent agent)
    {
        // An agent from before a fresh start is on no list any more.
        if (agent.StandingPlace < 0 || agent.StandingPlace >= _standing.Count || _standing[agent.StandingPlace] != agent)
        {
            return false;
        }
        _standing[^1].StandingPlace = agent.StandingPlace;
        _standing[agent.StandingPlace] = _standing[^1];
        _standing.RemoveAt(_standing.Count - 1);
        agent.StandingPlace = -1;
        return true;
    }

    private static (int X, int Z) CellOf(Vector3 place) => ((int)MathF.Floor(place.X / CellSize), (int)MathF.Floor(place.Z / CellSize));
}
