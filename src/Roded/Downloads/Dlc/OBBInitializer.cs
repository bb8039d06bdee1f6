using Roded.Initialization;
using Roded.Services;

namespace Roded.Downloads.Dlc;

public sealed class OBBSettings : ModuleSettings;

/// <summary>Opens the worlds that have been fetched, and from here on others can be.</summary>
public sealed class OBBInitializer : ModuleInitializer<OBBSettings>
{
    protected override void InitializeModule()
    {
        var service = new OBBDLCService();
        CoreServices.Set<IDLCService>(service);
        // A newer version comes by itself: nobody has to ask for it, and the old one is played meanwhile.
        service.UpdateContentOnInitialization += static () => true;
        service.GoOn();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<IDLCService>(out _);
}
