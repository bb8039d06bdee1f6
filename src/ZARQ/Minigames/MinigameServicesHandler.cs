using ZARQ.Services.Core;

namespace ZARQ.Services;

/// <summary>The services of a minigame.</summary>
public class MinigameServicesHandler : ServicesHandler
{
    protected override void SetupServices()
    {
        base.SetupServices();
        SetupService<PauseService>();
        SetupService<MaterialDuplicator>();
    }
}
