using Roded.Initialization;

namespace Roded.RodedNetwork.HubButton;

/// <summary>Gets the button to the maker's other games ready. Whether it comes is up to its configuration.</summary>
public sealed class RodedNetworkHubButtonInitializer : ModuleInitializer<RodedNetworkHubButtonSettings>
{
    protected override void InitializeModule()
    {
        RodedNetworkHubButtonManager.Instance?.Begin(useUnscaledTime: true);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => RodedNetworkHubButtonManager.Initialized;
}

public sealed class RodedNetworkHubButtonSettings : ModuleSettings;
