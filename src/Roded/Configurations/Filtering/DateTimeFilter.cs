/*
 * Lets an entry in while the present UTC time lies between its StartTime and EndTime, both ends
 * included. ParseDateTime reads each bound and falls back to the present.
 */
using System;
using System.Collections;
using System.Globalization;
using Roded.Debugging;
using Roded.Extensions;

namespace Roded.Configurations.Filtering;

/// <summary>Entries for a time, in UTC. A bound that is missing or can't be read lets the present in.</summary>
public sealed class DateTimeFilter : ConfigurationFilter
{
    /// <summary>
    /// The month comes first, so "03/04" is the fourth of March.
    /// </summary>
    private const string Format = "MM/dd/yyyy HH:mm:ss";

    public override bool AreRequirementsMet(Hashtable entry)
    {
        // Read once, since a missing bound becomes this same value; a later reading for StartTime
        // would lie after it and fail the test.
        var now = DateTime.UtcNow;
        return Bound("StartTime") <= now && Bound("EndTime") >= now;

        DateTime Bound(string key) => entry.ContainsKey(key) ? ParseDateTime(entry.GetValue(key, ""), now) : now;
    }

    public static DateTime ParseDateTime(string text, DateTime now)
    {
        if (DateTime.TryParseExact(text, Format, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var time))
        {
            return time;
        }
        Devorni.LogWarning(nameof(DateTimeFilter), $"Unable to parse a date time to the format '{Format}'. The parse was attempted on '{text}'. Returning UTC Time instead of config filter value.");
        return now;
    }
}
