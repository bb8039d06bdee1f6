using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Touches;

/// <summary>A further area of a thing that stands for one of its parts.</summary>
public class AttachedMeshAuxiliaryTouchable : AuxiliaryTouchable
{
    [Authored]
    private Renderer m_AttachedRenderer;

    [AliveOrNull]
    public Renderer AttachedRenderer => m_AttachedRenderer;
}
