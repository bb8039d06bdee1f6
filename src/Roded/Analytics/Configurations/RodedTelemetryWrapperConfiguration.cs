using System.Collections;
using System.Linq;
using Roded.Analytics.Services;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Analytics.Configurations;

/// <summary>"Telemetry": which services receive events, and what developers see of them.</summary>
public sealed class RodedTelemetryWrapperConfiguration : FilterableConfiguration
{
    private const int SixtyDays = 60 * 24 * 60 * 60;

    private string[] _packagesUserProperties = Defaults.PackagesUserProperties;

    public override string Key => "Telemetry";

    /// <summary>Modules whose versions are told as user properties.</summary>
    public string[] PackagesUserProperties => _packagesUserProperties;

    public bool IsConsoleEnabled { get; set; }

    /// <summary>Whether the names of all events are written to a file. Developers can switch that on while the game runs.</summary>
    public bool IsEventNameCollectionEnabled { get; set; }

    public bool IsServiceDebuggingEnabled { get; set; }

    public bool IsServiceLoggingEnabled { get; set; }

    public string AppNameLocalizationKey { get; set; }

    /// <summary>The address to which the console sends its mails.</summary>
    public string EmailRecipient { get; set; }

    /// <summary>Seconds; what is said to have taken longer is a mistake.</summary>
    public int TimerCutoff { get; set; } = SixtyDays;

    public IList ListOfServices { get; set; }

    protected override void LoadFromJsonFile(JsonFile jsonFile)
    {
        if (!Alive(jsonFile))
        {
            return;
        }
        var root = jsonFile.Values;
        IsConsoleEnabled = root.GetValue("ShowConsoleWindow", false);
        IsServiceDebuggingEnabled = root.GetValue("EnableServiceDebug", false);
        IsServiceLoggingEnabled = root.GetValue("EnableServiceLogging", false);
        AppNameLocalizationKey = root.GetValue("AppTitleLocalizationKey", "APP_TITLE");
        EmailRecipient = root.GetValue("EmailRecipient", "");
        TimerCutoff = root.GetValue("TimerCutoff", SixtyDays);
        ListOfServices = root["ListOfServices"] as IList ?? Defaults.ListOfServices;
        TelemetryServiceManager.UpdateActiveServices(ListOfServices, useAllServices: !root.ContainsKey("ListOfServices"));
        if (root["ModulesUserProperties"] is IList more)
        {
            _packagesUserProperties = [.. Defaults.PackagesUserProperties, .. more.Cast<object>().Select(static name => name?.ToString())];
        }
        // A configuration can't switch this on, as it writes a file with every event.
        IsEventNameCollectionEnabled = false;
    }

    public static class Defaults
    {
        public static readonly IList ListOfServices = ArrayList.ReadOnly(new ArrayList());

        public static readonly string[] PackagesUserProperties =
        [
            "com.roded.age-gates", "com.roded.analytics.amplitude", "com.amplitude.sdk", "com.roded.settings", "com.roded.analytics",
            "com.roded.ab-testing", "com.roded.vorninetwork", "com.roded.configurations", "com.roded.ratings",
        ];
    }
}
