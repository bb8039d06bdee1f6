using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Frame;
using Roded.Downloads.Requests;
using Roded.Flow;

namespace Roded.RodedNetwork.Telemetry;

/// <summary>Tells when somebody comes back to a game that was left open for an hour or more.</summary>
public static class ResumeLaunch
{
    private const double LongAway = 3600;

    private static readonly Dictionary<string, string> m_SupportedViews = new()
    {
        ["CROSS_PROMO_DRAWER"] = "LandingPage",
        ["LANDING_PAGE"] = "LandingPage",
        ["SETTINGS"] = "Settings",
        ["AGE_GATE"] = "AgeGate",
    };

    private static double m_ToBackgroundTimeStamp;

    private static double Now => (Timestamp.GetUTCDateTime() - DateTime.UnixEpoch).TotalSeconds;

    public static void Init()
    {
        ApplicationPauseRelay.OnApplicationPaused -= OnApplicationPaused;
        ApplicationPauseRelay.OnApplicationPaused += OnApplicationPaused;
    }

    public static void OnApplicationPaused(bool isPaused)
    {
        if (isPaused)
        {
            m_ToBackgroundTimeStamp = Now;
            return;
        }
        var away = Now - m_ToBackgroundTimeStamp;
        // Without a time of departure, the player would seem to have been away for fifty years.
        if (m_ToBackgroundTimeStamp > 0 && away >= LongAway && RodedNetworkService.IsReady)
        {
            LogResumeEvent(away);
        }
        m_ToBackgroundTimeStamp = 0;
    }

    private static void LogResumeEvent(double seconds)
    {
        var properties = RodedNetworkTelemetry.DescribeLaunch();
        properties["duration_minimized"] = Math.Round(seconds / 60, 2, MidpointRounding.AwayFromZero).ToString(CultureInfo.InvariantCulture);
        RodedNetworkTelemetry.SetConnectionStatus(properties);
        properties["resume_entry_point"] = m_SupportedViews.GetValueOrDefault(FlowManager.Existing?.CurrentView?.Key ?? "", "GameLoop");
        RodedNetworkTelemetry.Log("ResumeLaunch", properties);
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => m_ToBackgroundTimeStamp = 0;
}
