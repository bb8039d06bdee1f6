using System;
using Engine.Objects;

namespace Roded.Events;

/// <summary>An event that is an asset: content wires components to it that know nothing of each other.</summary>
public abstract class ScriptableEvent : DataAsset, IEvent
{
    public abstract void Invoke();
}

/// <inheritdoc/>
public abstract class ScriptableEvent<T> : ScriptableEvent, IEvent<T>
{
    public virtual event Action<T> Invoked;

    public override void Invoke() => Invoke(default);

    public virtual void Invoke(T value) => Guard.Raise(Invoked, value);
}
