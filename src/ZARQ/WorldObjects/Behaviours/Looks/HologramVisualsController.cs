using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.WorldObjects;

/// <summary>Gives a hologram colours of its own, and richer effects on good devices.</summary>
public class HologramVisualsController : WorldObjectBaseController
{
    public const string HOLOGRAM_DUPLICATOR_MAT = "HologramMat";
    public const string GLOW_DUPLICATOR_MAT = "GlowMat";

    [Authored]
    protected Color m_GlowColor;

    [Authored]
    protected Color m_HologramDarkColor;

    [Authored]
    protected Color m_HologramLightColor;

    [Authored]
    protected Renderer m_GlowRenderer;

    [Authored]
    protected Material m_HologramMaterial;

    [Authored]
    protected List<Renderer> m_AdditionalGlowRenderers = [];

    /// <summary>Always faces the camera.</summary>
    [Authored]
    protected SceneObject m_LogoObject;

    [Authored]
    protected Transform m_HologramVisualParent;

    [Authored]
    protected AssetReference m_HologramAssetReference;

    private Material m_DuplicatedHologramMaterial;
    private Material m_DuplicatedGlowMaterial;
    private SandboxCameraService m_CameraService;
    private Vector3 m_LogoEulerAngles;
    private AssetHandle<SceneObject> m_LoadedVisual;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_CameraService = Locator.Get<SandboxCameraService>();
        m_LogoEulerAngles = IfAlive(m_LogoObject)?.Transform.Euler ?? Vector3.Zero;
        if (Locator.Get<MaterialDuplicator>() is not { } duplicator || !Alive(m_HologramMaterial) || !Alive(m_GlowRenderer))
        {
            return;
        }
        m_DuplicatedGlowMaterial = duplicator.DuplicateMaterial(m_GlowRenderer.SharedMaterials[0], GLOW_DUPLICATOR_MAT + InstanceId);
        m_DuplicatedGlowMaterial.SetColor("_Color", m_GlowColor);
        m_GlowRenderer.SharedMaterials = [m_DuplicatedGlowMaterial];
        m_DuplicatedHologramMaterial = duplicator.DuplicateMaterial(m_HologramMaterial, HOLOGRAM_DUPLICATOR_MAT + InstanceId);
        m_DuplicatedHologramMaterial.SetColor("_Dark_Color", m_HologramDarkColor);
        m_DuplicatedHologramMaterial.SetColor("_Light_Color", m_HologramLightColor);
        m_AdditionalGlowRenderers.ForEach(SetHologramMaterial);
        if (!BenchmarkService.IsLowTierDevice && m_HologramAssetReference is { IsKeyValid: true })
        {
            m_LoadedVisual = m_HologramAssetReference.InstantiateAsync(m_HologramVisualParent);
            m_LoadedVisual.Completed += OnVisualLoaded;
        }
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (Alive(m_LogoObject) && IfAlive(m_CameraService)?.MainCamera is { } camera)
        {
            m_LogoObject.Transform.LookAt(camera.Transform.Position);
            m_LogoObject.Transform.Euler = new Vector3(m_LogoEulerAngles.X, m_LogoObject.Transform.Euler.Y, m_LogoEulerAngles.Z);
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        m_CameraService = null;
        if (Locator.Get<MaterialDuplicator>() is { } duplicator)
        {
            duplicator.DeleteGroupMaterial(GLOW_DUPLICATOR_MAT + InstanceId);
            duplicator.DeleteGroupMaterial(HOLOGRAM_DUPLICATOR_MAT + InstanceId);
        }
        m_LoadedVisual?.Release();
        m_LoadedVisual = null;
    }

    private void OnVisualLoaded(AssetHandle<SceneObject> handle)
        => IfAlive(handle.Result)?.GetComponentsInChildren<Renderer>(includeInactive: true).ForEach(SetHologramMaterial);

    private void SetHologramMaterial(Renderer renderer)
    {
        if (Alive(renderer) && renderer.SharedMaterials.Count > 0)
        {
            renderer.SharedMaterials = [m_DuplicatedHologramMaterial];
        }
    }
}
