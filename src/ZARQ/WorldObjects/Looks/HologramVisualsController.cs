using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Gives a hologram its own colours, and on good devices a richer look.</summary>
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
}
