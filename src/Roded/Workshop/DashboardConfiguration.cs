using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Configurations;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Workshop;

/// <summary>"DebuggingDashboard": whether a released game has a dashboard on our own test devices, and with which tabs. Other devices never have one.</summary>
public sealed class DashboardConfiguration : DynamicConfiguration
{
    public override string Key => "DebuggingDashboard";

    public IReadOnlyList<string> AuthorizedTabNames { get; private set; } = Defaults.AuthorizedTabNames;

    public bool Enabled { get; private set; } = Defaults.Enabled;

    protected override void LoadFromJsonFile(JsonFile jsonFile)
    {
        if (!ContainsContent(jsonFile))
        {
            return;
        }
        AuthorizedTabNames = jsonFile.Values[Keys.AuthorizedTabNames] is ArrayList names ? [.. names.OfType<string>()] : AuthorizedTabNames;
        Enabled = jsonFile.Values.GetValue(Keys.Enabled, Defaults.Enabled);
    }

    public static class Keys
    {
        public const string AuthorizedTabNames = "AuthorizedTabNames";
        public const string Enabled = "Enabled";
    }

    public static class Defaults
    {
        public const bool Enabled = false;

        public static IReadOnlyList<string> AuthorizedTabNames { get; } = [HomeTab.TabName, "Statistics", "Engine Console"];
    }
}
