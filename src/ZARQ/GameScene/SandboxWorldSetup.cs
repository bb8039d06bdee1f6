using Engine.Assets;
using Engine.Objects;
using Engine.Paths;
using ZARQ.Services;

namespace ZARQ.GameScene;

/// <summary>What a whole world has in common: its ground to walk on, its light, and what closes places that aren't out yet.</summary>
public sealed class SandboxWorldSetup : SceneComponent
{
    [Authored]
    private PathSurface m_NavigationSurface;

    [Authored]
    private LightingService.LightingData m_LightingData = new();

    public PathSurface NavigationSurface => m_NavigationSurface;

    public void Initialize()
    {
        InitializeLighting();
        InitializePostProcess();
    }

    public void InitializeLighting() => Locator.Get<LightingService>()?.OverrideLighting(m_LightingData);

    public void InitializePostProcess()
    {
    }

    public void SetLockUnReleasedAreas()
    {
    }
}
