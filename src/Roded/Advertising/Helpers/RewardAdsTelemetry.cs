using System.Collections.Generic;
using System.Globalization;
using Roded.Advertising.Services;
using Roded.Analytics;

namespace Roded.Advertising.Helpers;

/// <summary>Tells telemetry of what gives a reward: the button that offers it, and how it was closed.</summary>
public static class RewardAdsTelemetry
{
    private static Dictionary<string, string> s_entryPoint = Describe("Unknown", "Unknown", 0);

    public static void ShowRewardedAdButton(string entryPoint, string entryPointDetails, int currencyValueRewarded)
        => LogRewardedAdButtonEvent(nameof(ShowRewardedAdButton), entryPoint, entryPointDetails, currencyValueRewarded);

    public static void TapRewardedAdButton(string entryPoint, string entryPointDetails, int currencyValueRewarded)
        => LogRewardedAdButtonEvent(nameof(TapRewardedAdButton), entryPoint, entryPointDetails, currencyValueRewarded);

    public static void CloseRewardedAd(AdRewardInfo.RewardResult rewardResult, double duration, bool isSkippable)
        => RodedTelemetry.LogEvent(nameof(CloseRewardedAd), new(s_entryPoint)
        {
            ["skippable_result"] = rewardResult == AdRewardInfo.RewardResult.RewardSucces && !isSkippable ? "NotSkippable" : rewardResult == AdRewardInfo.RewardResult.RewardFailed ? "Skipped" : "NotSkipped",
            ["total_duration"] = ((int)duration).ToString(CultureInfo.InvariantCulture),
            ["exit_reason"] = "ReturnGame",
        }, ignoreWhitelist: false);

    private static void LogRewardedAdButtonEvent(string eventName, string entryPoint, string entryPointDetails, int currencyValueRewarded)
    {
        s_entryPoint = Describe(entryPoint, entryPointDetails, currencyValueRewarded);
        RodedTelemetry.LogEvent(eventName, new(s_entryPoint), ignoreWhitelist: false);
    }

    private static Dictionary<string, string> Describe(string entryPoint, string details, int currency) => new()
    {
        ["entry_point"] = entryPoint,
        ["entry_point_details"] = details,
        ["currency_given_qty"] = currency.ToString(CultureInfo.InvariantCulture),
        ["type"] = "ThirdParty",
    };
}
