namespace ZARQ.WorldObjects;

public sealed class AppleEatingContestNavigateToBehaviour : BaseTapContestNavigateToBehaviour;

public sealed class AppleEatingContestIntroBehaviour : BaseTapContestIntroBehaviour;

public sealed class AppleEatingContestCountdownBehaviour : BaseTapContestCountdownBehaviour;

public sealed class AppleEatingContestFinishBehaviour : BaseTapContestFinishBehaviour;

public sealed class AppleEatingContestPrepareForPayoffBehaviour : BaseTapContestPrepareForPayoffBehaviour;

public sealed class AppleEatingContestPayoffBehaviour : BaseTapContestPayoffBehaviour;

/// <summary>Empties the baskets into the pool again.</summary>
public sealed class AppleEatingContestOutroBehaviour : BaseTapContestOutroBehaviour
{
    private protected override void TidyUp(BaseTapContestController contest)
    {
        if (contest is AppleEatingContestController pool)
        {
            pool.PlayerBasketApples.ForEach(static apple => apple.SetActive(false));
            pool.OpponentBasketApples.ForEach(static apple => apple.SetActive(false));
            pool.PlayerPoolApples.ForEach(static apple => apple.TriggerResurfaceAnim());
            pool.OpponentPoolApples.ForEach(static apple => apple.TriggerResurfaceAnim());
        }
    }
}
