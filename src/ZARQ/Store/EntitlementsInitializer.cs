using Roded.Initialization;

namespace ZARQ.Store;

/// <summary>Loads the list of packs and their items.</summary>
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
