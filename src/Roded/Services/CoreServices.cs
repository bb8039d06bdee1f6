using System;
using Engine.Frame;
using Engine.Objects;

namespace Roded.Services;

/// <summary>
/// The framework's services by their interfaces, such as localization, hardware and the interface kit. Ask for a service each time that
/// it is needed; null means that it doesn't run.
/// </summary>
public static class CoreServices
{
    private static readonly ServiceLocator s_services = new();

    [AliveOrNull]
    public static object Get(Type type) => s_services.Get(type);

    [AliveOrNull]
    public static T Get<T>() where T : class => s_services.Get<T>();

    public static bool TryGet(Type type, out object result) => (result = s_services.Get(type)) is not null;

    public static bool TryGet<T>(out T result) where T : class => Alive(result = s_services.Get<T>());

    public static void Set(Type type, object service) => s_services.Set(type, service);

    public static void Set<T>(T service) where T : class => s_services.Set(service);

    public static void Remove(Type type, bool disposing)
    {
        if (disposing)
        {
            (s_services.Get(type) as IDisposable)?.Dispose();
        }
        s_services.Set(type, null);
    }

    public static void Remove<T>(bool disposing) => Remove(typeof(T), disposing);

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Reset() => s_services.Clear();
}
