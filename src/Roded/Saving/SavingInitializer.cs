using Roded.Initialization;

namespace Roded.Saving;

/// <summary>Reads the saves before anybody asks for them.</summary>
public sealed class SavingInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        SaveManager.Instance.Load();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !SaveManager.IsInstanceNull;
}
