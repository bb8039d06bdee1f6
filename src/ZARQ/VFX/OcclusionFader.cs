using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.EditorTools;

namespace ZARQ.VFX;

/// <summary>Scenery that turns glassy while it hides the pup.</summary>
public class OcclusionFader : SceneComponent, IValidator
{
    [Authored]
    protected AssetVisual[] m_AssetVisuals = [];

    [Authored]
    protected AssetAnchor[] m_DynamicAssets = [];

    [Authored]
    protected SceneObject[] m_GameObjectsToDisableDuringFade = [];

    [Authored]
    protected List<Shader> _shadersToIgnore = [];

    [Authored]
    protected bool m_DisableAnimatorControlledMaterialsOnFade;

    [Authored]
    protected bool m_SyncColorOnFadeStart;

    [Authored]
    protected bool _disableZWrite;

    public void StartFade()
    {
    }

    public void StopFade()
    {
    }

    public void RevertMaterials()
    {
    }

    public void Validate(bool verbose)
    {
    }

    public object GetValue(string key) => null;
}
