using Engine.Objects;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>Lets a found thing fly to the bar with the stars.</summary>
public class CollectibleToHighscoreMeterBehaviour : BaseCollectibleToUIBehaviour
{
    [Authored]
    protected int m_Score = 1;

    [AliveOrNull]
    private static HighscoreCounterUIHandler Meter => Locator.Get<UIService>()?.GetLoadedUIHandler<HighscoreCounterUIHandler>(eUIHandlerType.HIGHSCORE);

    // The bar may still be sliding in.
    protected override Transform UITarget => Meter?.TreatTargetTransform;

    public void SetScore(int score) => m_Score = score;

    protected override void OnTreatReachedMeter()
    {
        Meter?.OnScoreIncrease(m_Score);
        base.OnTreatReachedMeter();
    }
}
