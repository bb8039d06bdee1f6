using Roded.Initialization;

namespace Roded.Downloads.Dlc;

public sealed class AmazonSettings : ModuleSettings;

/// <summary>There all packs are part of the game, so nobody has to bring any.</summary>
public sealed class AmazonInitializer : ModuleInitializer<AmazonSettings>
{
    protected override void InitializeModule() => OnSuccess();

    protected override bool IsModuleInitialized() => true;
}
