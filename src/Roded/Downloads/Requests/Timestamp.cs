using System;
using Roded.Ntp;

namespace Roded.Downloads.Requests;

/// <summary>The current time. Developers may change their clock, players may not.</summary>
public static class Timestamp
{
    /// <summary>Whole seconds since 1970.</summary>
    public static double GetUnixTimestamp() => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    public static double GetUnixTimestampMilliseconds() => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>The day; for developers the moment.</summary>
    public static DateTime GetDateTime() => BuildInfo.IsDevelopmentBuild ? DateTime.Now : ValidatedTime.UtcTime.Date;

    public static DateTime GetUTCDateTime() => BuildInfo.IsDevelopmentBuild ? DateTime.UtcNow : ValidatedTime.UtcTime;
}
