/*
 * Registers a PermissionsService as the core IPermissionsService before it reports success; the
 * module counts as initialized once that service can be found.
 */
using Roded.Initialization;
using Roded.Services;

namespace Roded.Hardware;

public sealed class PermissionsInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        CoreServices.Set<IPermissionsService>(new PermissionsService());
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<IPermissionsService>(out _);
}
