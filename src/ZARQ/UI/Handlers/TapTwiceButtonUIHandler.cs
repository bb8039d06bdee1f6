using Engine.Motion;
using Engine.Objects;
using Engine.Physics;
using Roded.UI.Components;

namespace ZARQ.UI;

/// <summary>A first tap brings the button, a second one counts, so that nobody skips by mistake.</summary>
public class TapTwiceButtonUIHandler : UIHandler
{
    [Authored]
    protected TimelinePlayer m_ButtonShowTimeline;

    [Authored]
    protected BoxCollider m_ScreenButtonCollider;

    [Authored]
    protected UIButton m_ActualSizeButton;

    public void ToggleButtonType(bool onlyTriggerOnActualSizeButton)
    {
    }
}
