using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Services;

/// <summary>Services by the exact type they were registered under; no search by base type or interface.</summary>
public sealed class ServiceLocator
{
    private readonly Dictionary<Type, object> _services = [];

    [AliveOrNull]
    public object Get(Type type) => IfAlive(_services.GetValueOrDefault(type));

    [AliveOrNull]
    public T Get<T>() where T : class => Get(typeof(T)) as T;

    /// <summary>Null takes the entry out. A service that is no such type is not taken in.</summary>
    public void Set(Type type, object service)
    {
        if (service is null)
        {
            _services.Remove(type);
        }
        else if (type.IsInstanceOfType(service))
        {
            _services[type] = service;
        }
    }

    public void Set<T>(T service) where T : class => Set(typeof(T), service);

    /// <summary>Takes the entry out if it still is this service, also when that was destroyed.</summary>
    public void Remove(Type type, object service)
    {
        if (ReferenceEquals(_services.GetValueOrDefault(type), service))
        {
            _services.Remove(type);
        }
    }

    public void Clear() => _services.Clear();
}
