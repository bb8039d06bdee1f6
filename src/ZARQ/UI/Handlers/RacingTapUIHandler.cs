using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.UI;

/// <summary>The tap button of a race, with a gauge.</summary>
public class RacingTapUIHandler : TapUIHandler
{
    [Authored]
    protected ArrowGlowRatioUtility m_ArrowGlowRatioUtility;

    public void SetRatio(float ratio)
    {
    }

    public void SetColliderSize(Vector3 size)
    {
    }
}
