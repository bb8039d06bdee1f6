using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Paths;

/// <summary>All agents, and quickly those near a place, so that nobody looks round for the whole town.</summary>
internal sealed class PathCrowd
{
    private const float CellSize = 6;

    private readonly Dictionary<(int, int), List<PathAgent>> _cells = [];
    private readonly List<PathAgent> _near = [];
    private float _widest;
    private int _lastOrder;

    /// <summary>In the order in which they were switched on.</summary>
    public List<PathAgent> All { get; } = [];

    public void Add(PathAgent agent)
    {
        agent.Order = ++_lastOrder;
        All.Add(agent);
    }

    public void Remove(PathAgent agent)
    {
        All.Remove(agent);
        if (agent.Cell is { } cell)
        {
            _cells[cell].Remove(agent);
            agent.Cell = null;
        }
    }

    /// <summary>Once a frame: notes where each of them is.</summary>
    public void Sort()
    {
        _widest = 0;
        foreach (var agent in All)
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

    /// <summary>Those that may be so near now, in their order. The list holds until the next call.</summary>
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
        All.Clear();
        _cells.Clear();
    }

    private static (int X, int Z) CellOf(Vector3 place) => ((int)MathF.Floor(place.X / CellSize), (int)MathF.Floor(place.Z / CellSize));
}
