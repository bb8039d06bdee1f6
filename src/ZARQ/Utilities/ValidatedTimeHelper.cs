using System;
using Roded.Ntp;
using Roded.Saving;

namespace ZARQ.Utilities;

/// <summary>What day it is for everything that comes daily or with the seasons.</summary>
public static class ValidatedTimeHelper
{
    // Before the game was made: a clock that was never set.
    private const int DEFAULT_YEAR = 2021;

    private const string AddedDaysKey = "DEBUG_ADD_DAYS_TO_CURRENT_DAY";

    /// <summary>With which developers look ahead.</summary>
    public static int AddedDays
    {
        get => SaveManager.Instance.Load(AddedDaysKey, 0);
        set => SaveManager.Instance.Save(AddedDaysKey, value, true);
    }

    /// <summary>In the player's time zone.</summary>
    public static DateTime CurrentTime
    {
        get
        {
            var time = ValidatedTime.LocalTime;
            return (time.Year < DEFAULT_YEAR ? DateTime.Now : time).AddDays(AddedDays);
        }
    }
}
