using Engine.Objects;

namespace Roded.Initialization;

/// <summary>Names the screen that covers the start.</summary>
public sealed class InitializationSettings : ModuleSettings
{
    [Authored]
    private InitializationScreen _initializationScreen;

    public InitializationScreen InitializationScreen => _initializationScreen;
}

/// <summary>Covers the start with its screen; the first module in the list.</summary>
public sealed class InitializationInitializer : ModuleInitializer<InitializationSettings>
{
    protected override void InitializeModule()
    {
        if (Alive(Settings) && Alive(Settings.InitializationScreen))
        {
            AppInitializer.Show(Settings.InitializationScreen);
        }
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
