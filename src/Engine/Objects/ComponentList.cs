using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine.Frame;

namespace Engine.Objects;

/// <summary>
/// Components that get one of the frame's hooks, in the order they were switched on. They may come and go while
/// it is being walked: newcomers wait for the next walk, leavers are not called any more.
/// </summary>
/// <param name="nextTurn">Asked after each call: before that time the component, which is far away, costs next to nothing.</param>
internal sealed class ComponentList(ComponentList.SlotOf slotOf, Action<SceneComponent> hook, Func<SceneComponent, double>? nextTurn = null)
{
    private readonly List<Entry> _entries = [];
    private int _holes;

    /// <summary>Where a component keeps its own place in this list.</summary>
    public delegate ref int SlotOf(SceneComponent component);

    private record struct Entry(SceneComponent? Component, double NextTurn);

    public int Count => _entries.Count - _holes;

    public void Add(SceneComponent component)
    {
        ref var slot = ref slotOf(component);
        if (slot < 0)
        {
            slot = _entries.Count;
            _entries.Add(new Entry(component, 0));
        }
    }

    public void Remove(SceneComponent component)
    {
        ref var slot = ref slotOf(component);
        if (slot >= 0)
        {
            _entries[slot] = default;
            _holes++;
            slot = -1;
        }
    }

    public void Run()
    {
        CloseHoles();
        var count = _entries.Count;
        for (var i = FindTurn(0, count); i < count; i = FindTurn(i + 1, count))
        {
            if (_entries[i].Component is not { IsStarted: true, IsMissing: false } component)
            {
                continue;
            }
            var start = FrameWatch.Enter(component);
            try
            {
                hook(component);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, component);
            }
            FrameWatch.Leave(component, start);
            if (nextTurn is not null && _entries[i].Component == component)
            {
                _entries[i] = new Entry(component, nextTurn(component));
            }
        }
    }

    public void Clear()
    {
        _entries.Clear();
        _holes = 0;
    }

    // Most of a large world is far away: nothing of it is touched but these entries.
    private int FindTurn(int from, int count)
    {
        var entries = CollectionsMarshal.AsSpan(_entries)[..count];
        while (from < entries.Length && !Remoteness.IsTimeFor(entries[from].NextTurn))
        {
            from++;
        }
        return from;
    }

    private void CloseHoles()
    {
        if (_holes == 0)
        {
            return;
        }
        var to = 0;
        for (var from = 0; from < _entries.Count; from++)
        {
            if (_entries[from].Component is { } component)
            {
                slotOf(component) = to;
                _entries[to++] = _entries[from];
            }
        }
        _entries.RemoveRange(to, _entries.Count - to);
        _holes = 0;
    }
}
