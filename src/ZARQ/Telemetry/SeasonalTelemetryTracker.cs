/*
 * Keeps one running time per seasonal currency, from the first treat collected to the reward, and
 * sends it with the CollectSeasonalReward event. Initialize loads the times saved earlier and
 * SandboxStopGame writes them back, so a count can span several sessions. In between,
 * UpdateTracker advances only the currency that the seasonal service names as current.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Roded.Analytics;
using Roded.Extensions;
using ZARQ.Seasonal;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Telemetry;

/// <summary>Times how long the prizes of a season take, from the first treat of their kind.</summary>
public sealed class SeasonalTelemetryTracker : TelemetryTracker
{
    /// <summary>
    /// The currency's name becomes part of the key, so changing this format or renaming an enum
    /// member cuts the link to times already saved.
    /// </summary>
    public const string REWARD_DURATION_KEY_FORMAT = "{0}_Duration";

    // Seconds; a kind that isn't here has no treat yet.
    private readonly Dictionary<eSeasonalCurrency, float> m_RewardDurations = [];

    /// <summary>There only while the town is.</summary>
    private SeasonalProgressionService m_SeasonalProgressionService;

    private static IEnumerable<eSeasonalCurrency> Currencies => Enum.GetValues<eSeasonalCurrency>().Where(static currency => currency != eSeasonalCurrency.NONE);

    /// <summary>
    /// NONE whenever the service is gone, which also halts the clock in UpdateRewardDuration.
    /// </summary>
    private eSeasonalCurrency Current => Alive(m_SeasonalProgressionService) ? (eSeasonalCurrency)m_SeasonalProgressionService.CurrentLockedByID : eSeasonalCurrency.NONE;

    public override void Initialize()
    {
        base.Initialize();
        foreach (var currency in Currencies)
        {
            // The fallback of -1 fails the test, so a currency with nothing saved gets no entry. A
            // saved 0 passes, as it means that a treat was collected but no time has been added.
            if (TelemetryMemory.Load(KeyOf(currency), -1f) is >= 0 and var seconds)
            {
                m_RewardDurations[currency] = seconds;
            }
        }
    }

    public override void SandboxStartGame()
    {
        GameEventDispatcher.AddEventHandler<SeasonalTreatCollectedGameEvent>(OnTreatCollected);
        GameEventDispatcher.AddEventHandler<SeasonalGetRewardGameEvent>(OnRewardReceived);
        m_SeasonalProgressionService = Locator.Get<SeasonalProgressionService>();
        if (Alive(m_SeasonalProgressionService))
        {
            m_SeasonalProgressionService.OnCurrencyChanged += OnCurrencyChanged;
        }
    }

    public override void SandboxStopGame()
    {
        GameEventDispatcher.RemoveEventHandler<SeasonalTreatCollectedGameEvent>(OnTreatCollected);
        GameEventDispatcher.RemoveEventHandler<SeasonalGetRewardGameEvent>(OnRewardReceived);
        m_SeasonalProgressionService = null;
        SaveData();
    }

    public override void UpdateTracker(float deltaTime) => UpdateRewardDuration(deltaTime);

    // From the first treat to the prize.
    private void UpdateRewardDuration(float deltaTime)
    {
        // Other currencies keep their times unchanged until they are current again.
        if (Current is var currency and not eSeasonalCurrency.NONE && m_RewardDurations.TryGetValue(currency, out var seconds))
        {
            m_RewardDurations[currency] = seconds + deltaTime;
        }
    }

    private static string KeyOf(eSeasonalCurrency currency) => string.Format(CultureInfo.InvariantCulture, REWARD_DURATION_KEY_FORMAT, currency);

    private void SaveData()
    {
        foreach (var currency in Currencies)
        {
            if (m_RewardDurations.TryGetValue(currency, out var seconds))
            {
                TelemetryMemory.Save(KeyOf(currency), seconds);
            }
            else
            {
                // Deletes the time of a reward already received, which Initialize would otherwise
                // load again as a count still running.
                TelemetryMemory.Remove(KeyOf(currency));
            }
        }
    }

    private void OnTreatCollected(SeasonalTreatCollectedGameEvent treat)
    {
        if (treat.TreatCount > 0)
        {
            // TryAdd leaves an existing time alone: a second treat after 90 seconds doesn't
            // restart the count.
            m_RewardDurations.TryAdd(Current, 0);
        }
    }

    private void OnRewardReceived(SeasonalGetRewardGameEvent reward)
    {
        // Removing the entry lets the next treat start again from 0. Without an entry, seconds is
        // 0 and the event still goes out. The cast below drops the fraction, so 89.7 is sent as
        // 89.
        m_RewardDurations.Remove(Current, out var seconds);
        global::Telemetry.CollectSeasonalReward(
            seasonal_reward_detail: reward.RewardName,
            seasonal_reward_duration: Text((int)seconds),
            seasonal_detail: reward.SeasonalID.ToString().EnumToAssetName(),
            location_won: Lower(Locator.Get<SandboxAreaService>()?.CurrentLocation ?? Location.None));
    }

    private void OnCurrencyChanged() => TelemetryCustomUserPropertiesHandler.ResetTotalSeasonalTreatProperty(Current);
}
