using Engine;
using ZARQ.Services.Core;

namespace ZARQ.Services;

/// <summary>The services that live as long as the game runs.</summary>
public class ApplicationServicesHandler : ServicesHandler
{
    protected override void SetupServices()
    {
        base.SetupServices();
        SetupService<LoadingScreenService>();
        SetupService<RandomBagService>();
    }

    protected override void OnFrame() => UpdateServices(Clock.Delta);

    protected override void OnLateFrame() => LateUpdateServices(Clock.Delta);

    protected override void OnDestroyed() => CleanUpServices();
}
