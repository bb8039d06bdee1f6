using ZARQ.Seasonal;

namespace ZARQ.Utilities;

/// <summary>A prize of the season is on its way.</summary>
public sealed class SeasonalGetRewardGameEvent : BaseGameEvent
{
    private SeasonalGetRewardGameEvent()
    {
    }

    public string RewardName { get; private init; }

    public eSeasonalCurrency CurrencyType { get; private init; }

    public SeasonalID SeasonalID { get; private init; }

    public static void SendEvent(string rewardName, eSeasonalCurrency currencyType, SeasonalID seasonalID)
        => GameEventDispatcher.DispatchEvent(new SeasonalGetRewardGameEvent { RewardName = rewardName, CurrencyType = currencyType, SeasonalID = seasonalID });
}
