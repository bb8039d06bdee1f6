using System;

namespace Roded.Events;

/// <summary>Something that can be made to happen.</summary>
public interface IEvent
{
    void Invoke();
}

/// <summary>The same with something to say about it.</summary>
public interface IEvent<T>
{
    event Action<T> Invoked;

    void Invoke(T value);
}
