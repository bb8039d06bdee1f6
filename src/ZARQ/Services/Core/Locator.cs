using System;
using System.Collections.Generic;
using Engine;
using Engine.Frame;
using Engine.Objects;
using Roded.Debugging;
using Roded.Services;

namespace ZARQ.Services;

/// <summary>
/// The game's services by their own class: characters, places, missions. A scene brings its services and takes them
/// with it, so null is an answer to expect. Only in the town, which has them all, somebody has forgotten one that is missing.
/// </summary>
public static class Locator
{
    private static readonly ServiceLocator m_Services = new();
    private static readonly HashSet<Type> s_missing = [];

    /// <summary>All services are there: from now on a missing one is logged, once.</summary>
    internal static bool HasAll { get; set; }

    public static void Set(Type type, object service) => m_Services.Set(type, service);

    public static void Set<T>(T service) where T : class => m_Services.Set(service);

    [AliveOrNull]
    public static T Get<T>() where T : class
    {
        var service = m_Services.Get<T>();
        if (HasAll && !App.IsQuitting && !Alive(service) && s_missing.Add(typeof(T)))
        {
            Devorni.LogWarning($"[Locator] The town has no {typeof(T).Name}, so whatever needs it does nothing.");
        }
        return service;
    }

    /// <summary>For those that needn't be there, even in the town.</summary>
    [AliveOrNull]
    public static T Find<T>() where T : class => m_Services.Get<T>();

    public static void Remove(Type type) => m_Services.Set(type, null);

    /// <summary>Leaves another service that has taken its place.</summary>
    internal static void Remove(Type type, object service) => m_Services.Remove(type, service);

    public static void Remove<T>() => Remove(typeof(T));

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset()
    {
        m_Services.Clear();
        HasAll = false;
        s_missing.Clear();
    }
}
