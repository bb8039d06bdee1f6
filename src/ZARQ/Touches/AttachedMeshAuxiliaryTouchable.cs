using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Touches;

/// <summary>An area that stands for a mesh: a finger that paints here paints that.</summary>
public sealed class AttachedMeshAuxiliaryTouchable : AuxiliaryTouchable
{
    [Authored]
    private SkinnedRenderer _attachedRenderer;

    [AliveOrNull]
    public SkinnedRenderer AttachedRenderer => IfAlive(_attachedRenderer);
}
