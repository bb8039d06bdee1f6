using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The places on a lamp post to which garlands can be tied.</summary>
public class LampPost : SceneComponent
{
    [Authored]
    public Transform m_AnchorA;

    [Authored]
    public Transform m_AnchorB;
}
