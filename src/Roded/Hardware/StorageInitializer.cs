/*
 * Finds the hardware service, asks its first storage whether there is space, and reports success
 * or failure. The service must be registered before this module has its turn.
 */
using Roded.Hardware.Devices;
using Roded.Initialization;
using Roded.Platforms;
using Roded.Services;

namespace Roded.Hardware;

/// <summary>Stops the start where there is no room for saves and downloads, and says so.</summary>
public sealed class StorageInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        if (!CoreServices.TryGet<IHardwareService>(out var hardware))
        {
            Fail("");
        }
        // A device without a known storage passes; only a storage that reports a lack of space
        // leads to the dialog.
        if (hardware.TryGetDevice<IStorage>(out var storage) && !storage.HasDiskSpace)
        {
            ShowInsufficientFreeSpaceDialog();
            Fail("Insufficient disk space.");
        }
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<IHardwareService>(out _);

    private static void ShowInsufficientFreeSpaceDialog()
    {
        if (CoreServices.Get<IPlatformService>()?.CreateNativeDialog() is { } dialog)
        {
            dialog.IsLocalized = true;
            dialog.Title = "ERROR_STORAGE_01";
            dialog.Message = "ERROR_STORAGE_02";
            dialog.IsCancellable = false;
            dialog.Show();
        }
    }
}
