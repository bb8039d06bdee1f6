/*
 * Creates the hardware service for the running platform, registers it with the core services and
 * configures the first display from the settings. InitializeModule does these steps in order and
 * then reports success. The permissions service has to be registered earlier, because the hardware
 * service takes it in its constructor.
 */
using System;
using Engine.Device;
using Roded.Hardware.Devices;
using Roded.Initialization;
using Roded.Services;

namespace Roded.Hardware;

/// <summary>Finds out what the game runs on, and tells the screen which shapes the game is made for.</summary>
public sealed class HardwareInitializer : ModuleInitializer<HardwareSettings>
{
    /// <summary>Null on a system that nobody wrote one for.</summary>
    public static IHardwareService CreateService(RuntimePlatform platform, IPermissionsService permissions) => platform switch
    {
        RuntimePlatform.Android => new AndroidHardwareService(permissions),
        RuntimePlatform.IPhonePlayer => new iOSHardwareService(permissions),
        RuntimePlatform.OSXEditor or RuntimePlatform.WindowsEditor or RuntimePlatform.LinuxEditor => new HardwareService(permissions),
        _ => null,
    };

    /// <summary>
    /// Works on any display, and adds to the profiles it already has instead of replacing them.
    /// They go in by the order of the settings, which matters because the first that fits is
    /// applied.
    /// </summary>
    public static void ConfigureDisplay(IDisplay display, HardwareSettings settings)
    {
        ArgumentNullException.ThrowIfNull(display);
        ThrowIfMissing(settings);
        display.MaxAspectRatio = settings.MaxAspectRatio;
        display.MinAspectRatio = settings.MinAspectRatio;
        display.SplitScreenAspectProfile = settings.SplitScreenAspectProfile;
        foreach (var profile in settings.ScreenAspectProfiles ?? [])
        {
            // AddProfile may refuse null, as GenericDisplay does, so empty entries in the settings
            // are passed over.
            if (profile is not null)
            {
                display.AddProfile(profile);
            }
        }
    }

    protected override void InitializeModule()
    {
        var service = CreateService(DeviceFacts.Platform, CoreServices.Get<IPermissionsService>());
        if (service is null)
        {
            Fail($"there is no hardware service for {DeviceFacts.Platform}");
        }
        CoreServices.Set(service);
        // Takes the device at index 0. Having no display is no failure: the limits are just not
        // set.
        if (service.TryGetDevice<IDisplay>(out var display))
        {
            ConfigureDisplay(display, Settings);
        }
        OnSuccess();
    }

    /// <summary>
    /// Any registered hardware service counts, whoever registered it.
    /// </summary>
    protected override bool IsModuleInitialized() => CoreServices.TryGet<IHardwareService>(out _);
}
