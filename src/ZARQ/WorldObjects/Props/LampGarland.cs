using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A garland from one lamp post to the next.</summary>
public sealed class LampGarland : Garland
{
    [Authored]
    private LampPost m_From;

    [Authored]
    private LampPost m_To;

    protected override void OnFirstFrame()
    {
        if (Alive(m_From) && Alive(m_To))
        {
            (m_GarlandStartAnchor, m_GarlandEndAnchor) = (m_From.m_AnchorB, m_To.m_AnchorA);
            Initialize();
        }
    }
}
