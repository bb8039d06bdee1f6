using Engine.Frame;
using Roded.Authentication;
using Roded.Debugging;
using Roded.Initialization;
using Roded.Services;

namespace Roded.Workshop;

/// <summary>Gets the developers' window ready, in games that have one: development builds, and released ones on our own test devices.</summary>
public sealed class DashboardInitializer : ModuleInitializer
{
    internal static bool IsDeviceAuthenticated => CoreServices.TryGet<IAuthenticationService>(out var service) && service.IsAuthenticated;

    protected override void InitializeModule()
    {
        if (BuildInfo.IsDevelopmentBuild || IsDeviceAuthenticated)
        {
            DashboardActivator.Initialize();
            // The tabs read the saves, which weren't there when the first scene began.
            Dashboard.Prewarm();
        }
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;

    // Scenes that open alone bring up no modules, and are looked at by developers more than by anybody.
    [StartHook(StartMoment.AfterFirstScene)]
    private static void BeginInDevelopment()
    {
        if (BuildInfo.IsDevelopmentBuild)
        {
            DashboardActivator.Initialize();
        }
    }
}
