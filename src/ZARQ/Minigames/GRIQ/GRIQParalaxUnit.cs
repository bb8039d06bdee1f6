using Engine.Objects;

namespace ZARQ.Minigames.GRIQ;

/// <summary>A piece of scenery that passes by.</summary>
public sealed class GRIQParalaxUnit : SceneComponent
{
    [Authored, Needed]
    private Transform m_RightLimit;

    [Authored, Needed]
    private Transform m_LeftLimit;

    public Transform RightLimit => m_RightLimit;

    public Transform LeftLimit => m_LeftLimit;
}
