using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Each tap changes a material: dirt fades, a glass fills.</summary>
public class MaterialTapActivityBehaviour : TapActivityBehaviour
{
    [Authored]
    protected Renderer m_RendererToAnimateMaterial;

    [Authored]
    protected string m_ShaderFloatProperty = "";

    [Authored]
    protected float m_StartFloatValue;

    [Authored]
    protected float m_EndFloatValue;

    [Authored]
    protected PlaySFXBehaviour m_SFXBehaviour;

    /// <summary>Shares of the whole at which it sounds.</summary>
    [Authored]
    protected List<float> m_SFXThresholds = [];
}
