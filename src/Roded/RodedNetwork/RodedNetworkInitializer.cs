using Roded.Initialization;
using Roded.Services;

namespace Roded.RodedNetwork;

/// <summary>Begins to know the player's device.</summary>
public sealed class RodedNetworkInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        IRodedNetworkService service = new RodedNetworkService();
        CoreServices.Set(service);
        service.LoadProfile();
        service.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<IRodedNetworkService>(out _);
}
