using Engine.Objects;
using ZARQ.Touches;

namespace ZARQ.Minigames.DUVK;

/// <summary>A lane of a stretch of river: a tap on it calls the boat there.</summary>
public sealed class DuvkLaneTouchHandler : BaseTouchHandler
{
    [Authored]
    private int m_Lane = 1;

    protected override void HandleTouchTapped()
    {
        base.HandleTouchTapped();
        LaneTapGameEventEvent.SendEvent(m_Lane);
    }
}
