using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.YOLF;

/// <summary>Hears from her clip when Peckora has landed.</summary>
public sealed class PeckoraAnimationListener : ChickenAnimationListener
{
    [Authored]
    private PeckoraCoopBehaviour m_PeckoraBehaviour;

    /// <summary>Called by the clip.</summary>
    public void OnPeckoraJumpDone() => IfAlive(m_PeckoraBehaviour)?.TriggerBehavior();
}
