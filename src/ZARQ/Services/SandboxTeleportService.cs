using System;
using ZARQ.Worlds;

namespace ZARQ.Services;

/// <summary>Takes the pup to another place, behind a loading screen, and lets the right pup arrive there.</summary>
public class SandboxTeleportService : IService
{
    public eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.SandboxTeleport;

    public eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.SandboxTeleport;

    public eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.SandboxTeleport;

    public bool IsHandlingPauseManager => true;

    /// <summary>Null while nobody travels.</summary>
    public SandboxTeleportData CurrentTeleportData => null;

    public Location DestinationLocation => CurrentTeleportData?.DestinationLocationID ?? Location.None;

    /// <summary>Where the last journey began.</summary>
    public World OriginWorldType => World.NONE;

    public event Action<SandboxTeleportData> OnTeleportStarted { add { } remove { } }

    public event Action OnTeleportDone { add { } remove { } }

    public void Teleport(SandboxTeleportData data)
    {
    }

    public void Initialize()
    {
    }

    public void UpdateService(float deltaTime)
    {
    }

    public void LateUpdateService(float deltaTime)
    {
    }

    public void Dispose()
    {
    }
}
