using Roded.Initialization;

namespace ZARQ.Store;

/// <summary>From here on it is known what belongs to which pack.</summary>
public sealed class EntitlementsInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        ActiveItemManager.PrewarmInstance();
        PackDefinition.PrewarmInstance();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !ActiveItemManager.IsInstanceNull;
}
