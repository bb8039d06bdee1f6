using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Makes a flat picture look as if it lay deep behind its frame.</summary>
public class TextureSettingsController : WorldObjectBaseController
{
    public enum eAxis
    {
        X = 0,
        Y = 1,
        Z = 2,
    }

    [Authored]
    protected eAxis m_Axis;

    [Authored]
    protected Renderer m_TextureRenderer;

    [Authored]
    protected float m_TextureMaxOffset;

    /// <summary>How far to the side the camera must be for that.</summary>
    [Authored]
    protected float m_Threshold;

    [Authored]
    protected bool m_OverrideTransformAnchor;

    [Authored]
    protected Transform m_AnchorToUse;
}
