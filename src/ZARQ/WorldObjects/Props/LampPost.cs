using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Where garlands can be tied to a lamp post.</summary>
public class LampPost : SceneComponent
{
    [Authored]
    public Transform m_AnchorA;

    [Authored]
    public Transform m_AnchorB;
}
