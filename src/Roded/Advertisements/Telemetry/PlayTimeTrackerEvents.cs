using System;
using System.Globalization;
using Engine;
using Engine.Frame;
using Roded.Analytics;
using Roded.Saving;
using Roded.UserData;

namespace Roded.Advertisements.Telemetry;

/// <summary>Counts starts, days, months and minutes of play, and tells telemetry of each change.</summary>
public static class PlayTimeTrackerEvents
{
    public const string PlayTimeTrackingTelemetryKey = "PlayTimeTrackingTelemetry";
    public const string LastLaunchDateTrackerKey = "LastLaunchDateTracker";
    public const string Last30DayPeriodStartTrackerKey = "Last30DayPeriodStartTracker";

    private const int DaysInPeriod = 30;

    // As all machines write it, whatever their language.
    private const string DateFormat = "MM/dd/yyyy HH:mm:ss";

    private static PlayTimeTracking s_playTimeTracking;

    private enum UserPropertyKeys
    {
        TOTAL_PLAYTIME_MIN = 0,
        TOTAL_PLAYTIME_MIN_CURRENT_INSTALL = 1,
        DAILY_PLAYTIME = 2,
        TOTAL_NB_SESSIONS_CURRENT_INSTALL = 3,
        TOTAL_NB_ACTIVE_DAYS = 4,
        TOTAL_PLAYTIME_CALENDAR_MONTHS = 5,
        TOTAL_PLAYTIME_30DAY_MONTHS = 6,
    }

    // Where older versions kept them.
    private enum OldSaveKeys
    {
        TotalPlayTime = 0,
        TotalPlayTimeCurrentInstall = 1,
        SessionsCurrentInstall = 2,
        LastLaunchDateTracker = 3,
        ActiveDays = 4,
    }

    /// <summary>Null before this run is accounted for.</summary>
    public static PlayTimeTracking PlayTimeTracking => s_playTimeTracking;

    private static bool IsKept => Sharing.IsAllowed(SharedData.Events);

    public static void Initialize() => Initialize(DateTime.Today);

    /// <summary>Another minute.</summary>
    public static void UpdatePlayTimeTelemetry()
    {
        if (s_playTimeTracking is not { } tracking)
        {
            EngineLog.Error("PlayTimeTracking not initialized from Initialization.Launch");
            return;
        }
        tracking.TotalPlaytime++;
        tracking.TotalPlaytimeCurrentInstall++;
        Publish(UserPropertyKeys.TOTAL_PLAYTIME_MIN, tracking.TotalPlaytime);
        Publish(UserPropertyKeys.TOTAL_PLAYTIME_MIN_CURRENT_INSTALL, tracking.TotalPlaytimeCurrentInstall);
        Publish(UserPropertyKeys.DAILY_PLAYTIME, GetDailyPlaytime());
    }

    /// <summary>Minutes on each day with play.</summary>
    public static int GetDailyPlaytime() => s_playTimeTracking is { ActiveDays: > 0 } tracking ? tracking.TotalPlaytime / tracking.ActiveDays : 0;

    internal static void Initialize(DateTime today)
    {
        var saves = SaveManager.Instance;
        saves.AddCloudKey(PlayTimeTrackingTelemetryKey, useEncryption: false);
        if (!IsKept && UserDataManager.LoadString(PlayTimeTrackingTelemetryKey).Length > 0)
        {
            // What is saved from other times is forgotten.
            UserDataManager.Remove(PlayTimeTrackingTelemetryKey);
        }
        var text = UserDataManager.LoadString(PlayTimeTrackingTelemetryKey);
        s_playTimeTracking = text.Length > 0 ? PlayTimeTracking.Read(text) : new PlayTimeTracking
        {
            ActiveDays = TelemetryMemory.Load(nameof(OldSaveKeys.ActiveDays), 1),
            TotalPlaytime = TelemetryMemory.Load(nameof(OldSaveKeys.TotalPlayTime), 0),
            TotalPlaytimeCurrentInstall = TelemetryMemory.Load(nameof(OldSaveKeys.TotalPlayTimeCurrentInstall), 0),
            SessionsCurrentInstall = TelemetryMemory.Load(nameof(OldSaveKeys.SessionsCurrentInstall), 1),
        };
        CountDays(today);
        CountPeriods(today);
        CountSession(saves.IsFirstLaunch);
    }

    private static void CountDays(DateTime today)
    {
        var tracking = s_playTimeTracking;
        if (TryLoadDate(LastLaunchDateTrackerKey, out var last))
        {
            tracking.ActiveDays += last.Date == today ? 0 : 1;
            tracking.ActiveCalendarMonths += (last.Year, last.Month) == (today.Year, today.Month) ? 0 : 1;
        }
        SaveDate(LastLaunchDateTrackerKey, today);
        Publish(UserPropertyKeys.TOTAL_NB_ACTIVE_DAYS, tracking.ActiveDays = Math.Max(1, tracking.ActiveDays));
        Publish(UserPropertyKeys.DAILY_PLAYTIME, GetDailyPlaytime());
        Publish(UserPropertyKeys.TOTAL_PLAYTIME_CALENDAR_MONTHS, tracking.ActiveCalendarMonths = Math.Max(1, tracking.ActiveCalendarMonths));
    }

    private static void CountPeriods(DateTime today)
    {
        var tracking = s_playTimeTracking;
        var isKnown = TryLoadDate(Last30DayPeriodStartTrackerKey, out var start);
        // A clock that was set back a year or more begins anew as well.
        var isNew = isKnown && ((today - start.Date).Days > DaysInPeriod || today.Year < start.Year);
        if (isNew || !isKnown)
        {
            SaveDate(Last30DayPeriodStartTrackerKey, today);
        }
        Publish(UserPropertyKeys.TOTAL_PLAYTIME_30DAY_MONTHS, tracking.Active30DayMonths = Math.Max(1, tracking.Active30DayMonths + (isNew ? 1 : 0)));
    }

    private static void CountSession(bool isFirst)
    {
        var tracking = s_playTimeTracking;
        if (isFirst)
        {
            (tracking.TotalPlaytimeCurrentInstall, tracking.SessionsCurrentInstall) = (0, 1);
            Publish(UserPropertyKeys.TOTAL_PLAYTIME_MIN_CURRENT_INSTALL, 0);
        }
        else
        {
            tracking.SessionsCurrentInstall++;
        }
        Publish(UserPropertyKeys.TOTAL_NB_SESSIONS_CURRENT_INSTALL, tracking.SessionsCurrentInstall);
    }

    private static bool TryLoadDate(string key, out DateTime date)
        => DateTime.TryParse(TelemetryMemory.Load(key, ""), CultureInfo.InvariantCulture, DateTimeStyles.None, out date);

    private static void SaveDate(string key, DateTime date) => TelemetryMemory.Save(key, date.ToString(DateFormat, CultureInfo.InvariantCulture));

    private static void Publish(UserPropertyKeys key, int value)
    {
        RodedTelemetry.SetUserProperty(key.ToString(), value.ToString(CultureInfo.InvariantCulture));
        if (IsKept)
        {
            UserDataManager.SaveString(PlayTimeTrackingTelemetryKey, s_playTimeTracking.Write());
        }
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset() => s_playTimeTracking = null;
}
