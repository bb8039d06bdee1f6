using Roded.Initialization;

namespace Roded.ABTesting;

/// <summary>From here on configurations ask the server, which then knows whose variant to send.</summary>
public sealed class ABTestingInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        ABTest.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => ABTest.IsInitialized;
}
