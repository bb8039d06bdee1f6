using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Analytics.Crashes;

/// <summary>"BacktraceSettings": which crash reports are sent, and to which server. The built-in configuration has none.</summary>
public sealed class BacktraceSettingsConfiguration : FilterableConfiguration
{
    public override string Key => "BacktraceSettings";

    public bool Enabled { get; private set; } = Defaults.Enabled;

    /// <summary>The address may hold a key of the server's, so it is never written to the log.</summary>
    public string ServerAddress { get; private set; } = Defaults.ServerAddress;

    public int ReportsPerMinute { get; private set; } = Defaults.ReportsPerMinute;

    /// <summary>Whether reports are sent of a game that stood still.</summary>
    public bool SendAnrExceptions { get; private set; } = Defaults.SendAnrExceptions;

    public bool SendOutOfMemoryExceptions { get; private set; } = Defaults.SendOutOfMemoryExceptions;

    public bool EnableBreadcrumbs { get; private set; } = Defaults.EnableBreadcrumbs;

    /// <summary>Which kinds of steps a report lists, as bits: game 1, log 2, navigation 4, HTTP 8, system 16, user 32, configuration 64. This game only writes the first.</summary>
    public int BreadcrumbLogType { get; private set; } = Defaults.BreadcrumbLogType;

    /// <summary>Bits: debug 1, warning 2, info 4, fatal 8, error 16.</summary>
    public int BreadcrumbLogLevel { get; private set; } = Defaults.BreadcrumbLogLevel;

    protected override void LoadFromJsonFile(JsonFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
        {
            return;
        }
        var root = jsonFile.Values;
        Enabled = root.GetValue(Keys.Enabled, Defaults.Enabled);
        ServerAddress = root.GetValue(Keys.ServerAddress, Defaults.ServerAddress);
        ReportsPerMinute = root.GetValue(Keys.ReportsPerMinute, Defaults.ReportsPerMinute);
        SendAnrExceptions = root.GetValue(Keys.SendAnrExceptions, Defaults.SendAnrExceptions);
        SendOutOfMemoryExceptions = root.GetValue(Keys.SendOutOfMemoryExceptions, Defaults.SendOutOfMemoryExceptions);
        EnableBreadcrumbs = root.GetValue(Keys.EnableBreadcrumbs, Defaults.EnableBreadcrumbs);
        BreadcrumbLogType = root.GetValue(Keys.BreadcrumbLogType, Defaults.BreadcrumbLogType);
        BreadcrumbLogLevel = root.GetValue(Keys.BreadcrumbLogLevel, Defaults.BreadcrumbLogLevel);
    }

    public static class Keys
    {
        public const string Enabled = "Enabled";
        public const string ServerAddress = "ServerAddress";
        public const string ReportsPerMinute = "ReportsPerMinute";
        public const string SendAnrExceptions = "SendAnrExceptions";
        public const string SendOutOfMemoryExceptions = "SendOutOfMemoryExceptions";
        public const string EnableBreadcrumbs = "EnableBreadcrumbs";
        public const string BreadcrumbLogType = "BreadcrumbLogType";
        public const string BreadcrumbLogLevel = "BreadcrumbLogLevel";
    }

    public static class Defaults
    {
        public const bool Enabled = false;
        public const string ServerAddress = "";
        public const int ReportsPerMinute = 50;
        public const bool SendAnrExceptions = true;
        public const bool SendOutOfMemoryExceptions = true;
        public const bool EnableBreadcrumbs = true;
        public const int BreadcrumbLogType = 125;
        public const int BreadcrumbLogLevel = 31;
    }
}
