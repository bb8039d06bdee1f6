/*
 * Registers the application, platform and distribution services in CoreServices, and holds the
 * store host that the last of them is built with. InitializeModule creates all three and then
 * reports success.
 */
using Engine.Objects;
using Roded.Initialization;
using Roded.Platforms.Android;
using Roded.Services;

namespace Roded.Platforms;

public sealed class PlatformsSettings : ModuleSettings
{
    /// <summary>Where the store's pages are.</summary>
    [Authored]
    private string _storeHost = "";

    public string StoreHost => _storeHost;
}

/// <summary>Lets the game talk to the system and to its store.</summary>
public sealed class PlatformsInitializer : ModuleInitializer<PlatformsSettings>
{
    protected override void InitializeModule()
    {
        CoreServices.Set<IApplicationService>(new AndroidApplicationService());
        // Its constructor looks up the hardware service to add the pen, so that service must be
        // registered earlier for the pen to be known.
        CoreServices.Set<IPlatformService>(new AndroidPlatformService());
        CoreServices.Set<IDistributionService>(new GoogleDistributionService(Settings.StoreHost));
        OnSuccess();
    }

    /// <summary>
    /// Asks the registry and keeps no flag, so services that were set elsewhere count as well.
    /// </summary>
    protected override bool IsModuleInitialized()
        => CoreServices.TryGet<IApplicationService>(out _) && CoreServices.TryGet<IPlatformService>(out _);
}
