using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Device;
using Engine.Frame;
using Engine.Objects;
using Roded.Analytics.Configurations;
using Roded.Analytics.Events;
using Roded.Analytics.GooglePlay;
using Roded.Analytics.Services;
using Roded.Configurations;
using Roded.Json;
using Roded.Localization;
using Roded.Networking;
using Roded.Projects;
using Roded.Saving;
using Roded.Services;

namespace Roded.Analytics;

/// <summary>
/// Takes events of the game, and lasting facts about a player's game, and hands them to the telemetry services. As the game comes, they
/// stay on this machine. For the main thread only.
/// </summary>
public static class RodedTelemetry
{
    private const string EventNamesFile = "TelemetryEvents.json";

    private static readonly HashSet<IEventHandler> s_eventHandlers = [];
    private static readonly HashSet<ISavedEventHandler> s_savedEventHandlers = [];
    private static readonly HashSet<ITimedEventHandler> s_timedEventHandlers = [];
    private static readonly HashSet<IUserPropertyHandler> s_userPropertyHandlers = [];
    private static readonly Stack<TelemetryContext> s_contextStack = new();

    private static RodedTelemetryWrapperConfiguration s_configuration;
    private static bool s_isInitialized;
    private static Action<string> s_attributionTokenReceived;

    /// <summary>The argument is the token.</summary>
    public static event Action<string> OnAttributionTokenReceived { add => Handlers.AddOnce(ref s_attributionTokenReceived, value); remove => s_attributionTokenReceived -= value; }

    /// <summary>Every event name seen while names are collected; 1 for those that were to pass any whitelist.</summary>
    public static Hashtable TelemetryEventNames { get; private set; } = [];

    [AliveOrNull]
    public static RodedTelemetryWrapperConfiguration Configuration
    {
        get
        {
            if (!Alive(s_configuration) && App.IsRunning)
            {
                s_configuration = DataAsset.Create<RodedTelemetryWrapperConfiguration>();
                s_configuration.Load();
            }
            return IfAlive(s_configuration);
        }
    }

    /// <summary>In the player's language; null before there is one.</summary>
    public static string AppName
        => Configuration is { } configuration && CoreServices.TryGet<ILocalizationService>(out var localization) ? localization.GetText(configuration.AppNameLocalizationKey) : null;

    public static string EmailRecipient => Configuration?.EmailRecipient;

    public static bool IsConsoleEnabled => Configuration?.IsConsoleEnabled ?? false;

    /// <summary>Seconds.</summary>
    public static int TimerCutoffThreshold => Configuration?.TimerCutoff ?? int.MaxValue;

    /// <summary>Again after every change of the configuration; most of it happens only once.</summary>
    public static void Initialize()
    {
        if (!s_isInitialized)
        {
            s_isInitialized = true;
            InitializeOnce();
        }
        SetPackageVersionUserProperties();
    }

    /// <param name="parameters">May be null.</param>
    /// <param name="ignoreWhitelist">Noted with the collected names; services keep to their own lists.</param>
    public static void LogEvent(string eventName, Dictionary<string, string> parameters, bool ignoreWhitelist)
    {
        SaveEventNames(eventName, ignoreWhitelist);
        var name = CleanName(eventName);
        foreach (var service in TelemetryServiceManager.ListOfServices.ToArray())
        {
            Guard.Run(service, (name, parameters), static (service, logged) => LogEvent(service, logged.name, logged.parameters));
        }
        Tell(s_eventHandlers, handler => handler.OnEventLogged(name, parameters, isWhitelisted: true));
    }

    public static void LogEvent(TelemetryEvent telemetryEvent, bool ignoreWhitelist)
        => LogEvent(telemetryEvent.EventName, telemetryEvent.GetParameters, ignoreWhitelist);

    /// <summary>Logs an event for developers, such as something that went wrong.</summary>
    public static void LogDebug(string typeName, Dictionary<string, string> parameters)
    {
        parameters ??= [];
        parameters.TryAdd("TYPE", typeName);
        LogEvent("DEBUG", parameters, ignoreWhitelist: true);
    }

    public static void StartTimedEvent(string eventName, Dictionary<string, string> parameters, bool ignoreWhitelist)
    {
        SaveEventNames(eventName, ignoreWhitelist);
        TelemetryServiceManager.StartTimedEvent(eventName, parameters);
        Tell(s_timedEventHandlers, handler => handler.OnTimedEventStarted(eventName, parameters, isWhitelisted: true));
    }

    public static void EndTimedEvent(string eventName, Dictionary<string, string> parameters, bool ignoreWhitelist)
    {
        SaveEventNames(eventName, ignoreWhitelist);
        TelemetryServiceManager.EndTimedEvent(eventName, parameters);
        Tell(s_timedEventHandlers, handler => handler.OnTimedEventEnded(eventName, parameters, isWhitelisted: true));
    }

    public static void SetUserProperty(string key, string value)
    {
        TelemetryServiceManager.SetUserProperty(key, value);
        Tell(s_userPropertyHandlers, handler => handler.OnUserPropertyUpdated(key, value));
    }

    /// <summary>The value is asked for anew each time the properties are passed on.</summary>
    public static void SetUserProperty(string key, Func<string> valueProvider)
    {
        TelemetryServiceManager.SetUserProperty(key, valueProvider);
        var value = valueProvider is null ? "null" : valueProvider();
        Tell(s_userPropertyHandlers, handler => handler.OnUserPropertyUpdated(key, value));
    }

    public static void AddUserProperty(string key, Dictionary<string, string> parameters)
    {
        TelemetryServiceManager.AddUserProperty(key, parameters);
        Tell(s_userPropertyHandlers, handler => handler.OnUserPropertyUpdated(key, parameters));
    }

    public static void AppendUserProperty(string key, Dictionary<string, string> parameters)
    {
        TelemetryServiceManager.AppendUserProperty(key, parameters);
        Tell(s_userPropertyHandlers, handler => handler.OnUserPropertyUpdated(key, parameters));
    }

    /// <summary>Properties without a value are left out.</summary>
    public static void SetUserProperties(IDictionary properties)
    {
        TelemetryServiceManager.SetUserProperties(properties);
        foreach (DictionaryEntry entry in properties)
        {
            if (entry.Value is { } value)
            {
                Tell(s_userPropertyHandlers, handler => handler.OnUserPropertyUpdated(entry.Key.ToString(), value.ToString()));
            }
        }
    }

    public static void UpdateUserProperties() => TelemetryServiceManager.UpdateUserProperties();

    public static void StartContext(TelemetryContext telemetryContext) => s_contextStack.Push(telemetryContext);

    /// <summary>Logs what the newest context collected.</summary>
    public static void EndContext()
    {
        if (s_contextStack.TryPeek(out var context))
        {
            context.LogEvents();
            s_contextStack.Pop();
        }
    }

    /// <summary>Logs nothing.</summary>
    public static void ClearContext() => s_contextStack.Clear();

    public static TelemetryContext GetCurrentContext()
    {
        if (s_contextStack.TryPeek(out var context))
        {
            return context;
        }
        EngineLog.Error("There is no context on the stack");
        return null;
    }

    /// <summary>From the outermost to the newest, as in "Menu.Settings.".</summary>
    public static string GetFullContext() => string.Concat(s_contextStack.Reverse().Select(static context => context.ContextName + "."));

    public static void AddEventHandler(IEventHandler handler) => Add(s_eventHandlers, handler);

    public static void AddSavedEventHandler(ISavedEventHandler handler) => Add(s_savedEventHandlers, handler);

    public static void AddTimedEventHandler(ITimedEventHandler handler) => Add(s_timedEventHandlers, handler);

    public static void AddUserPropertyHandler(IUserPropertyHandler handler) => Add(s_userPropertyHandlers, handler);

    public static void AttributionTokenReceived(string token) => Guard.Raise(s_attributionTokenReceived, token);

    public static string GetTelemetryEventsFilePath() => UserFiles.PathOf(EventNamesFile);

    public static int GetTotalEventCounts() => TelemetryEventNames.Count;

    /// <summary>Each service has its own lists; here every event passes.</summary>
    public static bool IsEventWhitelisted(string eventName, bool ignoreWhitelist) => true;

    private static void InitializeOnce()
    {
        CoreServices.Set<IEventService>(new EventService());
        DataServerClient.LocaleUpdated += OnDataServerClientLocaleUpdated;
        DataServerClient.RsaVerificationSucceeded += static () => SetUserProperty("DATA_SERVER_RSA_VERIFICATION", "succeeded");
        DataServerClient.RsaVerificationFailed += static () => SetUserProperty("DATA_SERVER_RSA_VERIFICATION", "failed");
        OnDataServerClientLocaleUpdated(DataServerClient.Locale);
        if (CoreServices.TryGet<ILocalizationService>(out var localization))
        {
            localization.LocaleUpdated += OnLocaleUpdated;
        }
        Configuration.Updated += OnConfigurationUpdated;
        LoadLoggedEvents();
        new GooglePlayTelemetry().LogInstallReferrerDetails();
        SetUserProperty("ICLOUD_ENABLED", (SaveManager.Existing?.IsCloudEnabled ?? false).ToString());
    }

    private static void OnDataServerClientLocaleUpdated(DataServerClientLocale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        SetUserProperty("DATA_SERVER_COUNTRY", locale.CountryCode);
        SetUserProperty("DATA_SERVER_REGION", locale.RegionCode);
    }

    private static void OnLocaleUpdated(Localization.Locales.Locale locale) => UpdateUserProperties();

    private static void OnConfigurationUpdated(DynamicConfiguration configuration) => Initialize();

    private static void LogEvent(TelemetryService service, string name, Dictionary<string, string> parameters)
    {
        if (!service.IsEnabled || (service.CanQueueEvents() && RodedInternetReachability.Instance is { IsInternetReachable: true }))
        {
            service.QueueEvent(name, parameters);
        }
        else if (service.CanLogEvent(name))
        {
            service.LogEvent(name, parameters);
        }
    }

    // A screen without a name leaves a gap between its dots.
    private static string CleanName(string eventName)
        => eventName?.Contains("..", StringComparison.Ordinal) == true
            ? string.Join('.', eventName.Split('.').Select(static segment => segment.Length == 0 ? "UNKNOWN" : segment))
            : eventName;

    private static void SaveEventNames(string eventName, bool ignoreWhitelist)
    {
        if (Configuration is { IsEventNameCollectionEnabled: true } && !string.IsNullOrEmpty(eventName))
        {
            TelemetryEventNames[eventName] = ignoreWhitelist ? 1 : 0;
            UserFiles.WriteText(EventNamesFile, RodedJson.JSONEncode(TelemetryEventNames, humanReadable: true));
        }
    }

    private static void LoadLoggedEvents()
    {
        if (!UserFiles.Exists(EventNamesFile))
        {
            return;
        }
        // Everything else in the file is ignored.
        var names = (UserFiles.ReadText(EventNamesFile) ?? "").HashtableFromJson();
        TelemetryEventNames = new Hashtable(names.Cast<DictionaryEntry>().Where(static entry => entry.Value is double).ToDictionary(static entry => entry.Key, static entry => (int)(double)entry.Value));
        foreach (string name in TelemetryEventNames.Keys)
        {
            Tell(s_savedEventHandlers, handler => handler.OnEventLoaded(name, null, isWhitelisted: true));
        }
    }

    private static void SetPackageVersionUserProperties()
    {
        foreach (var name in Configuration?.PackagesUserProperties ?? [])
        {
            if (!string.IsNullOrEmpty(name) && ProjectMetadata.Instance?.GetModuleMetadata(name) is { } module)
            {
                var sdk = module.SdkVersion?.Value;
                var value = (string.IsNullOrEmpty(sdk) ? "" : sdk + "_") + module.Version?.Value;
                if (value.Length > 0 && !string.IsNullOrEmpty(module.Name))
                {
                    SetUserProperty("PACKAGE_" + module.Name, value);
                }
            }
        }
    }

    private static void Add<T>(HashSet<T> handlers, T handler)
    {
        ArgumentNullException.ThrowIfNull(handler);
        handlers.Add(handler);
    }

    private static void Tell<T>(HashSet<T> handlers, Action<T> tell) where T : class
    {
        if (handlers.Count == 0)
        {
            return;
        }
        foreach (var handler in handlers.ToArray())
        {
            Guard.Run(handler, tell);
        }
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Reset()
    {
        s_eventHandlers.Clear();
        s_savedEventHandlers.Clear();
        s_timedEventHandlers.Clear();
        s_userPropertyHandlers.Clear();
        s_contextStack.Clear();
        s_configuration = null;
        s_isInitialized = false;
        s_attributionTokenReceived = null;
        TelemetryEventNames = [];
    }
}
