using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Services;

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

    private Material m_Material;
    private bool m_ActiveController;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_ActiveController = false;
        if (Alive(m_TextureRenderer))
        {
            m_Material = m_TextureRenderer.Material;
        }
        else
        {
            Devorni.LogError("TextureSettingsController -> Renderer not assigned, please make sure to assign a renderer for the controller", this);
        }
    }

    public override void OnObjectVisible()
    {
        base.OnObjectVisible();
        m_ActiveController = true;
    }

    public override void OnObjectHidden()
    {
        base.OnObjectHidden();
        m_ActiveController = false;
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (!m_ActiveController || !Alive(m_Material) || Locator.Get<SandboxCameraService>()?.MainCamera is not { } camera)
        {
            return;
        }
        var anchor = m_OverrideTransformAnchor && Alive(m_AnchorToUse) ? m_AnchorToUse : Transform;
        var aside = anchor.ToLocal(camera.Transform.Position)[(int)m_Axis] - anchor.LocalPosition[(int)m_Axis];
        m_Material.SetTextureOffset("_MainTex", new Vector2(-Math.Clamp(aside, -m_Threshold, m_Threshold) * m_TextureMaxOffset / m_Threshold, 0));
    }
}
