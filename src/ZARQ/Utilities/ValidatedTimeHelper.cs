using System;
using Roded.Ntp;
using Roded.Saving;

namespace ZARQ.Utilities;

/// <summary>What day it is for everything that comes daily or with the seasons.</summary>
public static class ValidatedTimeHelper
{
    // Before the game was made: a clock that was never set.
    private const int DEFAULT_YEAR = 2021;

    /// <summary>In the player's time zone. Developers can save a number of days to look ahead.</summary>
    public static DateTime CurrentTime
    {
        get
        {
            var time = ValidatedTime.LocalTime;
            return (time.Year < DEFAULT_YEAR ? DateTime.Now : time).AddDays(SaveManager.Instance.Load("DEBUG_ADD_DAYS_TO_CURRENT_DAY", 0));
        }
    }
}
