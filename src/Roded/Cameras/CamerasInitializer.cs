/*
 * Starts the camera manager and then, if the settings enable the overlay, instantiates its
 * templates and keeps the results across scene loads. Success is reported last. Whether the module
 * counts as initialized depends on the manager's instance alone, not on the overlay.
 */
using Engine.Objects;
using Roded.Initialization;

namespace Roded.Cameras.Initialization;

public sealed class CamerasSettings : ModuleSettings
{
    [Authored]
    private bool _isOverlayEnabled = true;

    [Authored]
    private SceneObject[] _overlayTemplates = [];

    public bool IsOverlayEnabled => _isOverlayEnabled;

    public SceneObject[] OverlayTemplates => _overlayTemplates;
}

/// <summary>Makes the cameras that are always there.</summary>
public sealed class CamerasInitializer : ModuleInitializer<CamerasSettings>
{
    protected override void InitializeModule()
    {
        CameraManager.Init();
        if (Settings.IsOverlayEnabled)
        {
            InitializerUtility.KeepAcrossSceneLoads(InitializerUtility.Instantiate(Settings.OverlayTemplates));
        }
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !CameraManager.IsInstanceNull;
}
