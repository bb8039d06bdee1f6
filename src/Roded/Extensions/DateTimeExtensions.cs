using System;

namespace Roded.Extensions;

/// <summary>Between dates and the seconds since 1970.</summary>
public static class DateTimeExtensions
{
    public static DateTime FromUnixTimeInSeconds(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    public static DateTime FromUnixTimeInMilliseconds(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);

    /// <summary>Whole seconds. The date's own numbers count, whatever its time zone.</summary>
    public static long ToUnixTime(this DateTime self) => (self.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond;
}

/// <summary>Rough counts of longer times.</summary>
public static class TimeSpanExtensions
{
    private const float DaysPerMonth = 30.436875f;
    private const float DaysPerYear = 365.2425f;

    public static int GetTotalMonths(this TimeSpan self) => (int)(self.TotalDays / DaysPerMonth);

    public static int GetTotalYears(this TimeSpan self) => (int)(self.TotalDays / DaysPerYear);
}
