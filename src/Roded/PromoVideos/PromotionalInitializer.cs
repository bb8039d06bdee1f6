/*
 * Counts this start as a session, then sets up the video service and offers it through
 * CoreServices.
 */
using Roded.Initialization;
using Roded.Services;

namespace Roded.PromoVideos;

public sealed class PromotionalSettings : ModuleSettings;

/// <summary>Brings up the films that greet the player.</summary>
public sealed class PromotionalInitializer : ModuleInitializer<PromotionalSettings>
{
    protected override void InitializeModule()
    {
        // Comes before the service loads its configuration, since the choice of a film depends on
        // the session number.
        PromotionalVideoService.CountSession();
        var service = new PromotionalVideoService();
        service.Initialize();
        CoreServices.Set(service);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
