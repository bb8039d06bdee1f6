using Engine.Objects;
using Roded.Debugging;
using Roded.Initialization;
using Roded.Networking;
using Roded.Saving;

namespace Roded.Configurations.Initialization;

/// <summary>The game's name for the configuration server, and whether to ask that at all.</summary>
public sealed class ConfigurationsSettings : ModuleSettings
{
    [Authored]
    private string _brandName = "";

    [Authored]
    private string _appName = "";

    [Authored]
    private bool _isOffline;

    /// <summary>Base addresses of the configuration server, each with a "/" at its end. Without one the game never asks.</summary>
    [Authored]
    private string _productionUrl = "";

    [Authored]
    private string _developmentUrl = "";

    /// <summary>The public key for the server's signatures, as XML.</summary>
    [Authored]
    private string _publicKey = "";

    public string BrandName => _brandName;

    public string AppName => _appName;

    public bool IsOffline => _isOffline || !WebRequest.IsAddressAllowed(BuildInfo.IsDevelopmentBuild ? _developmentUrl : _productionUrl);

    public string ProductionUrl => _productionUrl;

    public string DevelopmentUrl => _developmentUrl;

    public string PublicKey => _publicKey;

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
        // Two may ask for the same document: each town makes its A/B configurations anew, and those must hear the server's answer, too.
        DataServerClient.Instance.Initialize(Settings, callbackMode: DataServerCallbackMode.Additive);
        ConfigurationManager.Instance.Initialize();
        _ = new SaveDataOverrides(SaveManager.Instance);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !DataServerClient.IsInstanceNull && !ConfigurationManager.IsInstanceNull;
}
