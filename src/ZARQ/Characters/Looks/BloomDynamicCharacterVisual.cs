using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>A part that glows in the pup's colour.</summary>
public class BloomDynamicCharacterVisual : DynamicCharacterVisual
{
    [Authored]
    protected List<MeshRenderer> m_BloomRenderers = [];
}
