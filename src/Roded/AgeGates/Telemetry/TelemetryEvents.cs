using System;
using System.Collections.Generic;
using System.Globalization;
using Roded.Analytics;
using Roded.Saving;

namespace Roded.AgeGates.Telemetry;

/// <summary>Tells how a gate ended, and once for each installation whether the player is grown up.</summary>
public static class TelemetryEvents
{
    private const string MixedGateTelemetrySent = "MixedGateTelemetrySent";

    public static void LogResult(string contextName, string location, AgeGateChallengeType type, AgeGateChallengeResult result, int failedAttempts, string telemetryLocation)
    {
        switch (result)
        {
            case AgeGateChallengeResult.Cancelled:
                LogResultEvent(contextName, location, type, "Closed", failedAttempts, telemetryLocation);
                break;
            case AgeGateChallengeResult.Failed or AgeGateChallengeResult.Success:
                LogResultEvent(contextName, location, type, result.ToString(), failedAttempts, telemetryLocation);
                break;
        }
        if (type == AgeGateChallengeType.Age && SaveManager.Instance is { } saves && !saves.ContainsKey(MixedGateTelemetrySent))
        {
            saves.Save(MixedGateTelemetrySent, true);
            LogMixedGateEvents();
        }
    }

    public static void LogResultEvent(string contextName, string location, AgeGateChallengeType type, string result, int failedAttempts, string telemetryLocation)
    {
        var parameters = new Dictionary<string, string>();
        if (!string.IsNullOrEmpty(location))
        {
            parameters["Location"] = location;
        }
        if (!string.IsNullOrEmpty(result))
        {
            parameters["Age Gate Result"] = result;
        }
        parameters["Failed Attempts"] = failedAttempts.ToString(CultureInfo.InvariantCulture);
        parameters["Challenge Type"] = type.ToString();
        var place = string.IsNullOrEmpty(telemetryLocation) ? "" : telemetryLocation + ".";
        RodedTelemetry.LogEvent($"{place}AgeGate.{type}.{result}", parameters, ignoreWhitelist: true);
        RodedTelemetry.LogEvent(contextName?.Contains("AgeGate", StringComparison.Ordinal) == true ? "AgeGate" : contextName, parameters, ignoreWhitelist: true);
    }

    public static void LogMixedGateEvents()
    {
        var isUnderage = AgeGate.UserInfo.IsUnderage;
        RodedTelemetry.LogEvent("MixedGate." + (isUnderage ? "UnderAge" : "OverAge"), null, ignoreWhitelist: true);
        RodedTelemetry.LogEvent("MixedGate", new() { ["IsUnderage"] = isUnderage.ToString() }, ignoreWhitelist: true);
    }
}
