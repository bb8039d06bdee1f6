using Engine.Objects;
using Roded.Initialization;

namespace Roded.UI;

public sealed class ZUIModuleSettings : ModuleSettings
{
    [Authored]
    private SceneObject _defaultEventSystemTemplate;

    /// <summary>Leads touches and keys wherever a screen has nothing of its own for it. None when empty.</summary>
    public SceneObject DefaultEventSystemTemplate => _defaultEventSystemTemplate;
}

/// <summary>Makes the event system that works on all screens.</summary>
public sealed class ZUIModuleInitializer : ModuleInitializer<ZUIModuleSettings>
{
    private IInputSystemController _defaultEventSystemController;

    protected override void InitializeModule()
    {
        if (Alive(Settings.DefaultEventSystemTemplate))
        {
            var made = Instantiate(Settings.DefaultEventSystemTemplate);
            made.KeepAcrossScenes();
            _defaultEventSystemController = made.GetComponent<IInputSystemController>();
            InputSystemHandler.RegisterDefaultSystem(_defaultEventSystemController);
        }
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
