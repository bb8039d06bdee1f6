using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Objects;
using Roded.Analytics.Services.Properties;

namespace Roded.Analytics.Services;

/// <summary>Knows the services that events go to, and the lasting facts about a player's game that all of them are told.</summary>
public static class TelemetryServiceManager
{
    private const string SaveManagerKey = "RodedTelemetryWrapper";
    private const string ServiceSuffix = nameof(TelemetryService);

    private static readonly List<KeyValuePair<string, TelemetryService>> s_services = [];
    private static readonly List<TelemetryService> s_activeServices = [];
    private static readonly List<string> s_activeServiceNames = [];
    private static readonly UserProperties s_currentUserProperties = new();

    private static bool s_useAllServices = true;

    public static event Action<TelemetryService> ServiceAdded;

    /// <summary>The services that receive events.</summary>
    public static IReadOnlyList<TelemetryService> ListOfServices => s_activeServices;

    /// <summary>All properties with their current values.</summary>
    public static Dictionary<string, string> UserProperties => s_currentUserProperties.GetUserProperties();

    public static void Add<T>(T service) where T : TelemetryService
    {
        service.Initialize(SaveManagerKey);
        var key = typeof(T).FullName;
        DestroyService<T>();
        s_services.Add(new(key, service));
        if (s_useAllServices)
        {
            s_activeServices.Add(service);
            s_activeServiceNames.Add(key);
        }
        else if (s_activeServiceNames.Exists(name => key.EndsWith(name, StringComparison.Ordinal)))
        {
            Activate(service);
        }
        SetServiceUserProperties(service, s_currentUserProperties);
        Guard.Raise(ServiceAdded, service);
    }

    /// <summary>Removes a service. It still receives events until the active services are chosen again.</summary>
    public static void DestroyService<T>() where T : TelemetryService => s_services.RemoveAll(static entry => entry.Key == typeof(T).FullName);

    public static T GetService<T>() where T : TelemetryService => s_services.Find(static entry => entry.Key == typeof(T).FullName).Value as T;

    /// <param name="activeServices">Names of services, with or without "TelemetryService" at their end.</param>
    public static void UpdateActiveServices(IList activeServices, bool useAllServices)
    {
        s_activeServices.Clear();
        s_activeServiceNames.Clear();
        s_useAllServices = useAllServices;
        if (useAllServices)
        {
            s_activeServices.AddRange(s_services.Select(static entry => entry.Value));
            s_activeServiceNames.AddRange(s_services.Select(static entry => entry.Key));
            return;
        }
        foreach (var item in activeServices)
        {
            var name = item?.ToString() ?? "";
            name = name.EndsWith(ServiceSuffix, StringComparison.Ordinal) ? name : name + ServiceSuffix;
            s_activeServiceNames.Add(name);
            s_services.FindAll(entry => entry.Key.EndsWith(name, StringComparison.Ordinal)).ForEach(static entry => Activate(entry.Value));
        }
    }

    public static string GetUserProperty(string key) => s_currentUserProperties.Get(key.ToUpperInvariant());

    public static void SetUserProperty(string key, string value)
    {
        s_currentUserProperties.Set(key.ToUpperInvariant(), value);
        UpdateUserProperties();
    }

    /// <summary>The value is asked for anew each time the properties are passed on.</summary>
    public static void SetUserProperty(string key, Func<string> valueProvider)
    {
        s_currentUserProperties.Set(key.ToUpperInvariant(), valueProvider);
        UpdateUserProperties();
    }

    public static void SetUserProperties(IDictionary properties)
    {
        foreach (DictionaryEntry entry in properties)
        {
            if (entry.Value is { } value)
            {
                s_currentUserProperties.Set(((string)entry.Key).ToUpperInvariant(), value.ToString());
            }
        }
        UpdateUserProperties();
    }

    public static void RemoveUserProperty(string key)
    {
        key = key.ToUpperInvariant();
        s_currentUserProperties.Remove(key);
        ForEachService(key, static (service, key) => service.RemoveUserProperty(key));
    }

    public static void AddUserProperty(string key, Dictionary<string, string> parameters)
        => s_activeServices.ForEach(service => Guard.Run(service, service => service.AddUserProperty(key, parameters)));

    public static void AppendUserProperty(string key, Dictionary<string, string> parameters)
        => s_activeServices.ForEach(service => Guard.Run(service, service => service.AppendUserProperty(key, parameters)));

    public static void StartTimedEvent(string eventName, Dictionary<string, string> parameters)
        => ForEachService((eventName, parameters), static (service, timed) => service.StartTimedEvent(timed.eventName, timed.parameters));

    public static void EndTimedEvent(string eventName, Dictionary<string, string> parameters)
        => ForEachService((eventName, parameters), static (service, timed) => service.EndTimedEvent(timed.eventName, timed.parameters));

    public static void UpdateUserProperties()
        => ForEachService(s_currentUserProperties, static (service, properties) =>
        {
            SetServiceUserProperties(service, properties);
            service.UpdateUserProperties();
        });

    public static void SetServiceUserProperties(TelemetryService service, UserProperties properties)
    {
        if (service is null || properties is null)
        {
            return;
        }
        foreach (var (key, value) in properties.GetUserProperties())
        {
            service.SetUserProperty(key.ToUpperInvariant(), value);
        }
    }

    private static void Activate(TelemetryService service)
    {
        if (!s_activeServices.Contains(service))
        {
            s_activeServices.Add(service);
        }
    }

    private static void ForEachService<T>(T with, Action<TelemetryService, T> action)
    {
        foreach (var (_, service) in s_services.ToArray())
        {
            Guard.Run(service, with, action);
        }
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Reset()
    {
        s_services.Clear();
        s_activeServices.Clear();
        s_activeServiceNames.Clear();
        s_currentUserProperties.ClearAll();
        s_useAllServices = true;
        ServiceAdded = null;
    }
}
