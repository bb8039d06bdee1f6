using Engine.Objects;
using Roded.Initialization;
using Roded.Saving;

namespace Roded.Configurations.Initialization;

/// <summary>What the server knows the game as, and whether to ask it at all.</summary>
public sealed class ConfigurationsSettings : ModuleSettings
{
    [Authored]
    private string _brandName = "";

    [Authored]
    private string _appName = "";

    [Authored]
    private bool _isOffline;

    public string BrandName => _brandName;

    public string AppName => _appName;

    public bool IsOffline => _isOffline;

    public bool HasAppKeys => !string.IsNullOrEmpty(_brandName) && !string.IsNullOrEmpty(_appName);
}

/// <summary>From here on configurations can ask for newer documents than the built-in ones.</summary>
public sealed class ConfigurationsInitializer : ModuleInitializer<ConfigurationsSettings>
{
    protected override void InitializeModule()
    {
        if (!Settings.HasAppKeys)
        {
            Engine.EngineLog.Error("No app keys found. Ensure the ConfigurationsSettings exists and contains app keys for the current platform.");
            OnFailure();
            return;
        }
        DataServerClient.IsOffline = Settings.IsOffline;
        DataServerClient.Instance.Initialize(Settings);
        ConfigurationManager.Instance.Initialize();
        _ = new SaveDataOverrides(SaveManager.Instance);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !DataServerClient.IsInstanceNull && !ConfigurationManager.IsInstanceNull;
}
