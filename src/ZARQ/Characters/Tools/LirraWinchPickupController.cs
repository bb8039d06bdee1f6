using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The winch under Lirra's helicopter; what hangs from it swings.</summary>
public class LirraWinchPickupController : WinchPickupController
{
    [Authored]
    protected string m_ExtendPickupToolEvent = "";

    [Authored]
    protected string m_RetractPickupToolEvent = "";

    [Authored]
    protected bool m_ShowWinchOnlyWhenToolExtended;

    [Authored]
    protected LirraWinchGravity m_WinchGravity;

    /// <summary>The line swings also when nothing hangs from it.</summary>
    public void SetAlwaysAnimate(bool alwaysAnimate)
    {
    }
}
