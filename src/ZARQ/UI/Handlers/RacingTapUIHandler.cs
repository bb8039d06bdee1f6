using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>The tap button of a race, with a gauge.</summary>
public class RacingTapUIHandler : TapUIHandler
{
    [Authored, Needed]
    private ArrowGlowRatioUtility m_ArrowGlowRatioUtility;

    private Vector3 m_OriginalColliderSize;

    public void SetRatio(float ratio) => m_ArrowGlowRatioUtility.SetRatio(ratio);

    /// <summary>Until it is gone; in a race one taps without looking.</summary>
    public void SetColliderSize(Vector3 size) => m_Collider.Size = size;

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        m_OriginalColliderSize = m_Collider.Size;
        m_ArrowGlowRatioUtility.Initialize();
    }

    public override void Dispose()
    {
        if (Alive(m_Collider))
        {
            m_Collider.Size = m_OriginalColliderSize;
        }
        base.Dispose();
    }

    // A race doesn't wait until somebody wonders what to do: the hand comes with the button, and goes with the first tap.
    protected override void OnShown()
    {
        base.OnShown();
        m_Hint.ShowHand();
    }
}
