using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A glint runs over it from time to time.</summary>
public class GlintHintBehaviour : HintBehaviour
{
    [Authored]
    protected List<MeshRenderer> m_Renderers = [];

    /// <summary>Comes before others.</summary>
    [Authored]
    protected bool m_IsHologram;

    public IReadOnlyList<MeshRenderer> Renderers => m_Renderers;

    public bool IsHologram => m_IsHologram;
}
