using System;
using System.Collections.Generic;

namespace Engine.Objects;

/// <summary>
/// Components that get one of the frame's hooks, in the order they were switched on. They may come and go while
/// it is being walked: newcomers wait for the next walk, leavers are not called any more.
/// </summary>
internal sealed class ComponentList(ComponentList.SlotOf slotOf, Action<SceneComponent> hook)
{
    private readonly List<SceneComponent?> _components = [];
    private int _holes;

    /// <summary>Where a component keeps its own place in this list.</summary>
    public delegate ref int SlotOf(SceneComponent component);

    public int Count => _components.Count - _holes;

    public void Add(SceneComponent component)
    {
        ref var slot = ref slotOf(component);
        if (slot < 0)
        {
            slot = _components.Count;
            _components.Add(component);
        }
    }

    public void Remove(SceneComponent component)
    {
        ref var slot = ref slotOf(component);
        if (slot >= 0)
        {
            _components[slot] = null;
            _holes++;
            slot = -1;
        }
    }

    public void Run()
    {
        CloseHoles();
        var count = _components.Count;
        for (var i = 0; i < count; i++)
        {
            if (_components[i] is { IsStarted: true, IsMissing: false } component)
            {
                try
                {
                    hook(component);
                }
                catch (Exception exception)
                {
                    EngineLog.Exception(exception, component);
                }
            }
        }
    }

    public void Clear()
    {
        _components.Clear();
        _holes = 0;
    }

    private void CloseHoles()
    {
        if (_holes == 0)
        {
            return;
        }
        var to = 0;
        for (var from = 0; from < _components.Count; from++)
        {
            if (_components[from] is { } component)
            {
                slotOf(component) = to;
                _components[to++] = component;
            }
        }
        _components.RemoveRange(to, _components.Count - to);
        _holes = 0;
    }
}
