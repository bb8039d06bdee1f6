using Engine.Objects;
using Roded.Hardware;
using Roded.Initialization;

namespace Roded.Flow;

public sealed class FlowSettings : ModuleSettings
{
    [Authored]
    private string _flowResourcePath = FlowManager.DescriptionPath;

    [Authored]
    private string _flowOverridesResourcePath = "XML/FlowOverrides";

    [Authored]
    private PlatformSpecificString _initialViewKey = new("SPLASH");

    [Authored]
    private LoadingScreen _loadingScreen;

    [Authored]
    private SceneObject _overlay;

    [Authored]
    private bool _isCloudSyncOnSceneChangeEnabled = true;

    public string FlowResourcePath => _flowResourcePath;

    public string FlowOverridesResourcePath => _flowOverridesResourcePath;

    public string InitialViewKey => _initialViewKey.Value;

    public LoadingScreen LoadingScreen => _loadingScreen;

    public SceneObject Overlay => _overlay;

    public bool IsCloudSyncOnSceneChangeEnabled => _isCloudSyncOnSceneChangeEnabled;
}

/// <summary>Makes the flow manager and gives it the description of all screens.</summary>
public sealed class FlowInitializer : ModuleInitializer<FlowSettings>
{
    protected override void InitializeModule()
    {
        var flow = FlowManager.Instance;
        flow.BackButton = CreateBackButton();
        flow.LoadingScreenTemplate = Settings.LoadingScreen;
        flow.OverlayTemplate = Settings.Overlay;
        flow.IsCloudSyncOnSceneChangeEnabled = Settings.IsCloudSyncOnSceneChangeEnabled;
        flow.Initialize(Settings.FlowResourcePath, Settings.FlowOverridesResourcePath, Settings.InitialViewKey);
        if (!flow.HasInitialView)
        {
            // Without it the game would start into an empty picture.
            Fail($"the flow has no view \"{Settings.InitialViewKey}\"");
        }
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !FlowManager.IsInstanceNull;

    private static IButton CreateBackButton()
    {
        var button = BackButton.Create();
        ((BackButton)button).SceneObject.KeepAcrossScenes();
        return button;
    }
}
