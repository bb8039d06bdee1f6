using Roded.Initialization;
using Roded.Services;

namespace Roded.Saving.Cloud;

public sealed class CloudSettings : ModuleSettings;

/// <summary>From here on chosen values are kept on the account server as well, if there is one.</summary>
public sealed class CloudInitializer : ModuleInitializer<CloudSettings>
{
    protected override void InitializeModule()
    {
        var cloud = new CloudSaving();
        cloud.Initialize(() =>
        {
            CoreServices.Set<ICloudSaving>(cloud);
            OnSuccess();
        }, OnFailure);
    }

    protected override bool IsModuleInitialized() => false;
}
