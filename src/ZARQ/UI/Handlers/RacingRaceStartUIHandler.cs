using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>Shows before the start of a race how much the taps have collected.</summary>
public sealed class RacingRaceStartUIHandler : UIHandler
{
    [Authored, Needed]
    private ArrowGlowRatioUtility m_ArrowGlowRatioUtility;

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        m_ArrowGlowRatioUtility.Initialize();
    }

    public void SetRatio(float ratio) => m_ArrowGlowRatioUtility.SetRatio(ratio);
}
