using System;

namespace Roded.Events;

/// <summary>An event that can be raised.</summary>
public interface IEvent
{
    void Invoke();
}

/// <summary>An event that is raised with a value.</summary>
public interface IEvent<T>
{
    event Action<T> Invoked;

    void Invoke(T value);
}
