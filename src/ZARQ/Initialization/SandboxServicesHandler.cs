using ZARQ.Services.Core;

namespace ZARQ.Services;

/// <summary>The services of the town.</summary>
public class SandboxServicesHandler : ServicesHandler
{
    // A scene to try something in names the few that it needs.
    protected override bool BringsAll => m_SerializedServices.Count == 0;

    protected override void SetupServices()
    {
        base.SetupServices();
        SetupSandboxServices();
    }

    protected virtual void SetupSandboxServices()
    {
        SetupService<PauseService>();
        SetupService<LocationService>();
        SetupService<TimerService>();
        SetupService<RadarService>();
        SetupService<InteractionService>();
        SetupService<BenchmarkService>();
        SetupService<SandboxTeleportService>();
        SetupService<TimescaleService>();
        SetupService<MaterialDuplicator>();
    }
}
