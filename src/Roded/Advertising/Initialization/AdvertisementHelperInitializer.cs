using Engine.Objects;
using Roded.Advertising.Helpers;
using Roded.Initialization;

namespace Roded.Advertising.Initialization;

/// <summary>Asks for the rules of advertising, then lets each service that the game has begin.</summary>
public sealed class AdvertisementHelperInitializer : ModuleInitializer<AdvertisementHelperSettings>
{
    [Authored]
    private ModuleInitializer[] _adServices = [];

    protected override void InitializeModule()
    {
        AdvertisementHelper.Initialize();
        foreach (var service in _adServices)
        {
            IfAlive(service)?.Initialize();
        }
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => AdvertisementHelper.Initialized;
}
