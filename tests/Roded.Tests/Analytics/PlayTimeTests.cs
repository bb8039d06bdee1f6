using System;
using System.Globalization;
using Roded.Advertisements.Telemetry;
using Roded.Advertisements.Utilities;
using Roded.Analytics.Services;
using Roded.Saving;
using Roded.UserData;

namespace Roded.Tests.Analytics;

public sealed class PlayTimeTests : RodedTest
{
    public PlayTimeTests() => Allow(SharedData.Events);

    [Theory]
    // The day after, the first of a new month, 30 and 31 days after, over the end of a leap year, and with a clock set back.
    [InlineData("2026-03-10", "2026-03-10", 1, 1, 1)]
    [InlineData("2026-03-10", "2026-03-11", 2, 1, 1)]
    [InlineData("2026-03-31", "2026-04-01", 2, 2, 1)]
    [InlineData("2026-03-01", "2026-03-31", 2, 1, 1)]
    [InlineData("2026-03-01", "2026-04-01", 2, 2, 2)]
    [InlineData("2028-12-20", "2029-01-20", 2, 2, 2)]
    [InlineData("2026-03-10", "2026-03-09", 2, 1, 1)]
    public void Days_months_and_periods_count_when_there_was_a_start(string first, string second, int days, int months, int periods)
    {
        PlayTimeTrackerEvents.Initialize(Day(first));
        SaveManager.Instance.Save("FirstLaunch", false);
        PlayTimeTrackerEvents.Initialize(Day(second));
        var tracking = PlayTimeTrackerEvents.PlayTimeTracking;
        Assert.Equal((days, months, periods, 2), (tracking.ActiveDays, tracking.ActiveCalendarMonths, tracking.Active30DayMonths, tracking.SessionsCurrentInstall));
        Assert.Equal($"{days}", TelemetryServiceManager.GetUserProperty("TOTAL_NB_ACTIVE_DAYS"));
    }

    [Fact]
    public void Minutes_outlast_an_installation()
    {
        UserDataManager.SaveString("PlayTimeTrackingTelemetry", """{ "TotalPlaytime": 124, "TotalPlaytimeCurrentInstall": 50, "ActiveDays": 4 }""");
        PlayTimeTrackerEvents.Initialize(Day("2026-03-10"));
        using var tracker = new PlayTimeTracker(60);
        tracker.StartTimer();
        Frames(650, 0.1f);
        Assert.Equal(("125", "1", "31"), (Told("TOTAL_PLAYTIME_MIN"), Told("TOTAL_PLAYTIME_MIN_CURRENT_INSTALL"), Told("DAILY_PLAYTIME")));
        PlayTimeTrackerEvents.Initialize(Day("2026-03-10"));
        Assert.Equal(125, PlayTimeTrackerEvents.PlayTimeTracking.TotalPlaytime);
    }

    private static string Told(string key) => TelemetryServiceManager.GetUserProperty(key);

    private static DateTime Day(string text) => DateTime.Parse(text, CultureInfo.InvariantCulture);
}
