using System;
using System.Globalization;
using Engine;
using Roded.Ntp;
using Roded.Saving;

namespace ZARQ.Utilities;

/// <summary>The current day for all things that come daily or with the seasons.</summary>
public static class ValidatedTimeHelper
{
    // Before the game was made: a clock that was never set.
    private const int DEFAULT_YEAR = 2021;

    private const string DEBUG_ADD_DAYS_TO_CURRENT_DAY_SAVE_KEY = "DEBUG_ADD_DAYS_TO_CURRENT_DAY";

    // A steered game plays the same on every machine and on every day: on this one no season is on.
    private static readonly DateTime SteeredDay = new(2026, 6, 1);

    /// <summary>The day that the game was told to play on; null for today.</summary>
    public static DateTime? Day { get; set; }

    /// <summary>Developers add days to test the future.</summary>
    public static int AddedDays
    {
        get => SaveManager.Instance.Load(DEBUG_ADD_DAYS_TO_CURRENT_DAY_SAVE_KEY, 0);
        set => SaveManager.Instance.Save(DEBUG_ADD_DAYS_TO_CURRENT_DAY_SAVE_KEY, value, true);
    }

    /// <summary>In the player's time zone.</summary>
    public static DateTime CurrentTime
    {
        get
        {
            if ((Day ?? (App.Options.HasFixedClock ? SteeredDay : null)) is { } day)
            {
                return day.AddHours(12).AddDays(AddedDays);
            }
            var time = ValidatedTime.LocalTime;
            return (time.Year < DEFAULT_YEAR ? DateTime.Now : time).AddDays(AddedDays);
        }
    }

    /// <summary>
    /// The number of whole days between a time and now, in both directions. A time that was saved while the clock was far ahead
    /// counts as another day too; otherwise it would block everything until that day.
    /// </summary>
    public static int DaysFrom(DateTime time) => (CurrentTime - time).Duration().Days;

    /// <summary>
    /// Whether something that a child has painted has been there for so many days. A day before the game was made, or one to come, was saved by a
    /// wrong clock and counts as none; one that can't be read is too long ago.
    /// </summary>
    public static bool IsOver(string day, int days)
        => !DateTime.TryParse(day, CultureInfo.InvariantCulture, out var time) || (time.Year >= DEFAULT_YEAR && (CurrentTime - time).Days >= days);
}
