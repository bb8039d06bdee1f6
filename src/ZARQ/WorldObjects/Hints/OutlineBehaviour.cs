using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.VFX;

namespace ZARQ.WorldObjects;

/// <summary>Makes something stand out: by an outline, by a white flash, or by another colour now and then.</summary>
public class OutlineBehaviour : HintBehaviour
{
    [Authored]
    protected bool m_UseOutline;

    [Authored]
    protected OutlineEffect m_OutlineEffect;

    [Authored]
    protected bool m_ShowFlashPeriodically;

    [Authored]
    protected List<Renderer> m_FlashHintRenderers = [];

    [Authored]
    protected float m_FlashFrequency = 2;

    [Authored]
    protected bool m_ChangeMeshMaterial;

    [Authored]
    protected Renderer m_Renderer;

    [Authored]
    protected Material m_NewMaterial;

    [Authored]
    protected bool m_ResetMaterialOnDeactivate = true;

    [Authored]
    protected float m_MaterialFrequency = 1;
}
