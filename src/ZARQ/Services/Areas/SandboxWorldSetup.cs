using Engine.Assets;
using Engine.Objects;
using Engine.Paths;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.GameScene;

/// <summary>The shared parts of a world: its ground to walk on, its light, and the barriers before places that aren't released yet.</summary>
public sealed class SandboxWorldSetup : SceneComponent
{
    [Authored]
    private PathSurface m_NavigationSurface;

    [Authored]
    private SceneObject m_UnReleasedAreaBlocker;

    [Authored]
    private LightingService.LightingData m_LightingData = new();

    [Authored]
    private bool m_EnableBloomPostProcess;

    [Authored]
    private bool m_UpdateBloomCullingMask;

    [Authored]
    private int m_BloomCameraLayerMask;

    [Authored]
    private bool m_EnableEnginePostProcess = true;

    [Authored]
    private AssetReference m_CustomPostProcessProfile;

    public PathSurface NavigationSurface => m_NavigationSurface;

    public void Initialize()
    {
        InitializeLighting();
        InitializePostProcess();
    }

    public void InitializeLighting() => Locator.Get<LightingService>()?.OverrideLighting(m_LightingData);

    public void InitializePostProcess()
        => SetUpPostProcess(m_EnableBloomPostProcess, m_UpdateBloomCullingMask, m_BloomCameraLayerMask, m_EnableEnginePostProcess, m_CustomPostProcessProfile);

    public void SetLockUnReleasedAreas() => IfAlive(m_UnReleasedAreaBlocker)?.SetActive(!ZARQStore.AreUnreleasedPacksActive);

    /// <summary>Areas can bring a look of their own; the last call counts.</summary>
    internal static void SetUpPostProcess(bool hasBloom, bool hasOwnBloomMask, int bloomMask, bool hasProfile, AssetReference profile)
    {
        if (Locator.Get<SandboxCameraService>() is not { } cameras)
        {
            return;
        }
        cameras.SetBloomEnabled(hasBloom);
        if (hasBloom && hasOwnBloomMask)
        {
            cameras.SetBloomCameraCullingMask(bloomMask);
        }
        else
        {
            cameras.RevertBloomCameraToDefaultCullingMask();
        }
        cameras.SetupPostProcessProfile(hasProfile, profile);
    }
}
