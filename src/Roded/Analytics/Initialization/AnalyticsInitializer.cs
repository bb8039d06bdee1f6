using Engine.Objects;
using Roded.Analytics.Configurations;
using Roded.Configurations;
using Roded.Initialization;

namespace Roded.Analytics.Initialization;

public sealed class AnalyticsSettings : ModuleSettings
{
    [Authored]
    private bool _isSearchAdAttributionEnabled = true;

    [Authored]
    private string _telemetryConsolePrefabPath = "Prefabs/TelemetryConsole";

    public bool IsSearchAdAttributionEnabled => _isSearchAdAttributionEnabled;

    public string TelemetryConsolePrefabPath => _telemetryConsolePrefabPath;
}

/// <summary>From here on telemetry knows its configuration, and configurations tell where they came from.</summary>
public sealed class AnalyticsInitializer : ModuleInitializer<AnalyticsSettings>
{
    protected override void InitializeModule()
    {
        DynamicConfiguration.UserProperties = new ConfigurationsUserProperties();
        RodedTelemetry.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
