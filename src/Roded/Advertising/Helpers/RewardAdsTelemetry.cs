using System;
using System.Collections.Generic;
using System.Globalization;
using Roded.Advertising.Services;
using Roded.Analytics;
using Roded.RodedNetwork;

namespace Roded.Advertising.Helpers;

/// <summary>Tells telemetry of advertisements with a reward: the button that offers them, how they were closed, and the reward.</summary>
public static class RewardAdsTelemetry
{
    public const string SHOW_REWARDED_AD_BUTTON_KEY = "ShowRewardedAdButton";
    public const string TAP_REWARDED_AD_BUTTON_KEY = "TapRewardedAdButton";
    public const string TAP_REWARDED_AD_CTA_KEY = "TapRewardedAdCTA";
    public const string CLOSE_REWARDED_AD_KEY = "CloseRewardedAd";
    public const string ENTRY_POINT_EVENT_KEY = "entry_point";
    public const string ENTRY_POINT_DETAILS_EVENT_KEY = "entry_point_details";
    public const string CURRENCY_GIVEN_EVENT_KEY = "currency_given_qty";
    public const string TYPE_EVENT_KEY = "type";
    public const string TOTAL_DURATION_KEY = "total_duration";
    public const string SKIPPABLE_RESULT_KEY = "skippable_result";
    public const string EXIT_REASON_KEY = "exit_reason";

    private const string Unknown = "Unknown";

    // The place of the button that was shown or tapped last.
    private static string m_RewardEntryPoint = Unknown, m_RewardEntryPointDetails = Unknown;
    private static int m_CurrencyValueRewarded;

    public enum eSkipResult
    {
        Unknown = 0,
        Skipped = 1,
        NotSkipped = 2,
        NotSkippable = 3,
    }

    public static void CacheRewardedAd(string adResult, string adType)
        => RodedTelemetry.LogEvent(nameof(CacheRewardedAd), new() { ["result"] = adResult, [TYPE_EVENT_KEY] = adType }, ignoreWhitelist: false);

    public static void ShowRewardedAdButton(string entryPoint, string entryPointDetails, int currencyValueRewarded)
        => LogRewardedAdButtonEvent(SHOW_REWARDED_AD_BUTTON_KEY, entryPoint, entryPointDetails, currencyValueRewarded);

    public static void TapRewardedAdButton(string entryPoint, string entryPointDetails, int currencyValueRewarded)
    {
        LogRewardedAdButtonEvent(TAP_REWARDED_AD_BUTTON_KEY, entryPoint, entryPointDetails, currencyValueRewarded);
        Update("AD_REWARDED_TOTAL_TAPS", static user => Text(++user.TotalRewardedAdButtonTaps));
    }

    public static void TapRewardedAdCTA(string entryPoint, string entryPointDetails, int currencyValueRewarded)
        => LogRewardedAdButtonEvent(TAP_REWARDED_AD_CTA_KEY, entryPoint, entryPointDetails, currencyValueRewarded);

    public static void CloseRewardedAd(AdRewardInfo.RewardResult rewardResult, double duration, bool isSkippable)
    {
        var parameters = DescribeButton();
        parameters[SKIPPABLE_RESULT_KEY] = (rewardResult switch
        {
            AdRewardInfo.RewardResult.RewardSucces when !isSkippable => eSkipResult.NotSkippable,
            AdRewardInfo.RewardResult.RewardFailed => eSkipResult.Skipped,
            _ => eSkipResult.NotSkipped,
        }).ToString();
        parameters[TOTAL_DURATION_KEY] = Text((int)duration);
        parameters[EXIT_REASON_KEY] = "ReturnGame";
        RodedTelemetry.LogEvent(CLOSE_REWARDED_AD_KEY, parameters, ignoreWhitelist: false);
    }

    public static void UpdateTotalRewardedAdsCached() => Update("AD_REWARDED_TOTAL_CACHE", static user => Text(++user.TotalRewardedAdsCached));

    public static void UpdateTotalRewardedAdsViewed() => Update("AD_REWARDED_TOTAL_VIEWS", static user => Text(++user.TotalRewardedAdsViewed));

    public static void UpdateTotalCurrencyFromRewardedAds(int currencyValue)
        => Update("AD_REWARDED_TOTAL_CURRENCY", user => Text(user.TotalCurrencyFromRewardedAds += currencyValue));

    public static void UpdateRewardedAdsEligibility(bool eligible) => Update("AD_REWARDED_ELIGIBLE", user => (user.RewardedAdsEligible = eligible).ToString());

    internal static void Forget() => (m_RewardEntryPoint, m_RewardEntryPointDetails, m_CurrencyValueRewarded) = (Unknown, Unknown, 0);

    private static void LogRewardedAdButtonEvent(string eventName, string entryPoint, string entryPointDetails, int currencyValueRewarded)
    {
        (m_RewardEntryPoint, m_RewardEntryPointDetails, m_CurrencyValueRewarded) = (entryPoint, entryPointDetails, currencyValueRewarded);
        RodedTelemetry.LogEvent(eventName, DescribeButton(), ignoreWhitelist: false);
    }

    private static Dictionary<string, string> DescribeButton() => new()
    {
        [ENTRY_POINT_EVENT_KEY] = m_RewardEntryPoint,
        [ENTRY_POINT_DETAILS_EVENT_KEY] = m_RewardEntryPointDetails,
        [CURRENCY_GIVEN_EVENT_KEY] = Text(m_CurrencyValueRewarded),
        [TYPE_EVENT_KEY] = nameof(AdWrapper.eSDKType.ThirdParty),
    };

    // Counted in the record of the player, where there is one.
    private static void Update(string property, Func<RodedNetworkTracking, string> change)
    {
        if (RodedNetworkTracking.Current is { } record)
        {
            RodedTelemetry.SetUserProperty(property, change(record));
            record.Save();
        }
    }

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
