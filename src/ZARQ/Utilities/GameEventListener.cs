using System;
using System.Buffers;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Utilities;

/// <summary>Holds the handlers of one class of events.</summary>
public abstract class GameEventListener
{
    public abstract Type EventType { get; }

    /// <summary>Those who hear of it now.</summary>
    public abstract IEnumerable<Delegate> Handlers { get; }
}

/// <inheritdoc/>
public sealed class GameEventListener<T> : GameEventListener where T : BaseGameEvent
{
    // Hundreds of things hear of the same, and come and go with their areas: taking one out of a delegate would copy all others
    // each time. Here it leaves a gap.
    private readonly List<Action<T>> m_Handlers = [];
    private readonly Dictionary<Action<T>, int> m_Places = [];

    public event Action<T> EventTriggered
    {
        add
        {
            Remove(value);
            m_Places[value] = m_Handlers.Count;
            m_Handlers.Add(value);
        }
        remove => Remove(value);
    }

    public override Type EventType => typeof(T);

    public override IEnumerable<Delegate> Handlers => m_Places.Keys;

    public void TriggerEvent(T gameEvent)
    {
        var count = m_Handlers.Count;
        var told = ArrayPool<Action<T>>.Shared.Rent(count);
        m_Handlers.CopyTo(told);
        for (var i = 0; i < count; i++)
        {
            Guard.Raise(told[i], gameEvent);
        }
        ArrayPool<Action<T>>.Shared.Return(told, clearArray: true);
    }

    private void Remove(Action<T> handler)
    {
        if (!m_Places.Remove(handler, out var place))
        {
            return;
        }
        m_Handlers[place] = null;
        if (m_Places.Count < m_Handlers.Count / 2)
        {
            m_Handlers.RemoveAll(static known => known is null);
            for (var i = 0; i < m_Handlers.Count; i++)
            {
                m_Places[m_Handlers[i]] = i;
            }
        }
    }
}
