using ZARQ.Seasonal;

namespace ZARQ.Utilities;

/// <summary>A treat of the season was collected.</summary>
public sealed class SeasonalTreatCollectedGameEvent : BaseGameEvent
{
    private SeasonalTreatCollectedGameEvent()
    {
    }

    public eSeasonalCurrency CurrencyType { get; private init; }

    /// <summary>How many of this kind there are now.</summary>
    public int TreatCount { get; private init; }

    public static void SendEvent(eSeasonalCurrency currencyType, int treatCount)
        => GameEventDispatcher.DispatchEvent(new SeasonalTreatCollectedGameEvent { CurrencyType = currencyType, TreatCount = treatCount });
}
