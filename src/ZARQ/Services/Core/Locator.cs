using System;
using Engine.Objects;
using Roded.Services;

namespace ZARQ.Services;

/// <summary>
/// The game's services by their own class: characters, places, missions. A scene brings its services and takes them
/// with it, so null is an answer to expect.
/// </summary>
public static class Locator
{
    private static readonly ServiceLocator m_Services = new();

    public static void Set(Type type, object service) => m_Services.Set(type, service);

    public static void Set<T>(T service) where T : class => m_Services.Set(service);

    [AliveOrNull]
    public static T Get<T>() where T : class => m_Services.Get<T>();

    public static void Remove(Type type) => m_Services.Set(type, null);

    /// <summary>Leaves another service that has taken its place.</summary>
    internal static void Remove(Type type, object service) => m_Services.Remove(type, service);

    public static void Remove<T>() => Remove(typeof(T));
}
