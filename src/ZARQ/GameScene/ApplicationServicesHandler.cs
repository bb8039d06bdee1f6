using Engine;
using ZARQ.Services.Core;
using ZARQ.Telemetry;

namespace ZARQ.Services;

/// <summary>The services that live as long as the game runs.</summary>
public class ApplicationServicesHandler : ServicesHandler
{
    protected override void SetupServices()
    {
        base.SetupServices();
        SetupService<HoundSquadTelemetryService>();
        SetupService<LoadingScreenService>();
        SetupService<RandomBagService>();
    }

    protected override void OnFrame() => UpdateServices(Clock.Delta);

    protected override void OnLateFrame() => LateUpdateServices(Clock.Delta);

    protected override void OnAppQuitting() => Locator.Get<HoundSquadTelemetryService>()?.ProcessApplicationQuit();

    protected override void OnDestroyed() => CleanUpServices();
}
