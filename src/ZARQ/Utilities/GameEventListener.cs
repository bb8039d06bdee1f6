using System;
using Engine.Objects;

namespace ZARQ.Utilities;

/// <summary>Holds the handlers of one class of events.</summary>
public abstract class GameEventListener
{
    public abstract Type EventType { get; }
}

/// <inheritdoc/>
public sealed class GameEventListener<T> : GameEventListener where T : BaseGameEvent
{
    private Action<T> m_EventTriggered;

    public event Action<T> EventTriggered
    {
        add => Handlers.AddOnce(ref m_EventTriggered, value);
        remove => m_EventTriggered -= value;
    }

    public override Type EventType => typeof(T);

    public void TriggerEvent(T gameEvent) => Guard.Raise(m_EventTriggered, gameEvent);
}
