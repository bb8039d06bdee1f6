using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Patterns.Pooling.Generic;

/// <summary>Keeps unused objects to hand them out again, so that none must be made during play.</summary>
public sealed class Pool<T>
{
    private readonly Stack<T> _instances = new();
    private readonly Func<T> _factoryFunction;

    public Pool(Func<T> factoryFunction = null, Action<T> actionOnCreate = null, Action<T> actionOnGet = null, Action<T> actionOnRelease = null)
    {
        _factoryFunction = factoryFunction ?? CreateInstance;
        ActionOnCreate = actionOnCreate;
        ActionOnGet = actionOnGet;
        ActionOnRelease = actionOnRelease;
    }

    public event Action<T> ActionOnCreate;
    public event Action<T> ActionOnGet;
    public event Action<T> ActionOnRelease;

    /// <summary>How many were ever made.</summary>
    public int CountAll { get; private set; }

    public int CountActive => CountAll - CountInactive;

    public int CountInactive => _instances.Count;

    /// <summary>Makes one more to have ready.</summary>
    public void Create()
    {
        var instance = _factoryFunction();
        _instances.Push(instance);
        CountAll++;
        Guard.Raise(ActionOnCreate, instance);
    }

    public T Get()
    {
        if (_instances.Count == 0)
        {
            Create();
        }
        var instance = _instances.Pop();
        Guard.Raise(ActionOnGet, instance);
        return instance;
    }

    public T[] Get(int count)
    {
        var instances = new List<T>();
        for (var i = 0; i < count; i++)
        {
            var instance = Get();
            if (Alive(instance))
            {
                instances.Add(instance);
            }
        }
        return [.. instances];
    }

    /// <summary>Releasing the same object twice in a row is an error; other doubles aren't noticed.</summary>
    public void Release(T instance)
    {
        if (!Alive(instance))
        {
            return;
        }
        if (_instances.TryPeek(out var last) && ReferenceEquals(last, instance))
        {
            throw new InvalidOperationException("Attempted to release an object that is already released to Pool.");
        }
        Guard.Raise(ActionOnRelease, instance);
        _instances.Push(instance);
    }

    public void Release(IEnumerable<T> instances)
    {
        foreach (var instance in instances)
        {
            Release(instance);
        }
    }

    /// <summary>Has at least so many ready.</summary>
    public void Fill(int count) => Release(Get(count));

    /// <summary>Forgets the unused objects without destroying them.</summary>
    public void Clear() => _instances.Clear();

    private static T CreateInstance() => default;
}
