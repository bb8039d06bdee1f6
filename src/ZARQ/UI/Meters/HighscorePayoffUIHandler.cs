using Engine.Motion;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>Shows, and says, how many stars were reached on the <see cref="HighscoreCounterUIHandler"/>.</summary>
public class HighscorePayoffUIHandler : UIHandler
{
    public const string HIGHSCORE_PAYOFF_PREFIX = "Stars_0";
    public const string HIGHSCORE_VO_FORMAT = "INTERACTION_HIGH_SCORE_PAYOFF_{0}STAR";

    [Authored]
    protected Animator m_PayoffAnimator;

    protected override void OnShown()
    {
        base.OnShown();
        var stars = Locator.Get<UIService>()?.GetLoadedUIHandler<HighscoreCounterUIHandler>(eUIHandlerType.HIGHSCORE)?.StarsReached ?? 0;
        IfAlive(m_PayoffAnimator)?.SetTrigger(HIGHSCORE_PAYOFF_PREFIX + stars);
        // There is no line for 0 stars.
        if (stars > 0)
        {
            VOController.PlayVoiceOver(string.Format(HIGHSCORE_VO_FORMAT, stars));
        }
    }
}
