using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Changes a material with each tap: dirt fades, or a glass fills.</summary>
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

    private readonly List<float> m_ActiveSFXThresholds = [];

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_ActiveSFXThresholds.Clear();
        m_ActiveSFXThresholds.AddRange(m_SFXThresholds);
        // A renderer of a finished activity has a copy of its material already.
        if (Alive(m_RendererToAnimateMaterial) && Locator.Get<MaterialDuplicator>() is { } duplicator && !duplicator.IsRendererDuplicated(m_RendererToAnimateMaterial))
        {
            duplicator.DuplicateRendererMaterials(m_RendererToAnimateMaterial);
        }
        SetShaderFloat(m_StartFloatValue);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_CurrentTapRatio < 1)
        {
            RevertMaterials();
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        RevertMaterials();
    }

    protected override void UpdateRatio(float ratio)
    {
        base.UpdateRatio(ratio);
        SetShaderFloat(Maths.Lerp(m_StartFloatValue, m_EndFloatValue, ratio));
        // Only one sound in a frame, or several would sound as one.
        if (Alive(m_SFXBehaviour) && m_ActiveSFXThresholds.FindIndex(threshold => threshold <= ratio) is var index and >= 0)
        {
            m_SFXBehaviour.TriggerBehavior();
            m_ActiveSFXThresholds.RemoveAt(index);
        }
    }

    private void SetShaderFloat(float value) => IfAlive(IfAlive(m_RendererToAnimateMaterial)?.SharedMaterials[0])?.SetFloat(m_ShaderFloatProperty, value);

    private void RevertMaterials()
    {
        if ((object)m_RendererToAnimateMaterial is not null)
        {
            Locator.Get<MaterialDuplicator>()?.RevertRenderer(m_RendererToAnimateMaterial);
        }
    }
}
