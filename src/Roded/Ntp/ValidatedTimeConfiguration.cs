/*
 * Holds the two limits that ValidatedTime works with, at their defaults until a JSON file with
 * content replaces them. The margin bounds both the distance between the clocks and the age of the
 * last answer: at 6 hours and steps of 300 seconds, the 72nd step after an answer reaches 21600
 * and ends the trust.
 */
using System;
using System.Collections;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Ntp;

/// <summary>How far the time may be off before it is no longer trusted, and how often that is looked at.</summary>
public sealed class ValidatedTimeConfiguration : FilterableConfiguration
{
    public override string Key => "ValidatedTime";

    /// <summary>In seconds; 0 looks in every frame.</summary>
    public int RefreshInterval { get; private set; } = Defaults.RefreshInterval;

    public TimeSpan ErrorMargin { get; private set; } = Defaults.ErrorMargin;

    protected override void LoadFromJsonFile(JsonFile file)
    {
        // Without content the present values stay, whereas a key missing from a file with content
        // puts its default back.
        if (!ContainsContent(file))
        {
            return;
        }
        RefreshInterval = file.GetIntValue(Keys.RefreshInterval, Defaults.RefreshInterval);
        // A margin that is given replaces the default as a whole: with Hours = 2 alone it is 2
        // hours, the other parts being 0.
        ErrorMargin = file.Values.GetValue<Hashtable>(Keys.ErrorMargin, null) is { } margin
            ? new TimeSpan(margin.GetValue(Keys.Days, 0), margin.GetValue(Keys.Hours, 0), margin.GetValue(Keys.Minutes, 0), margin.GetValue(Keys.Seconds, 0))
            : Defaults.ErrorMargin;
    }

    private static class Keys
    {
        public const string RefreshInterval = "RefreshInterval";
        public const string ErrorMargin = "ErrorMargin";
        public const string Days = "Days";
        public const string Hours = "Hours";
        public const string Minutes = "Minutes";
        public const string Seconds = "Seconds";
    }

    private static class Defaults
    {
        public const int RefreshInterval = 300;

        public static readonly TimeSpan ErrorMargin = TimeSpan.FromHours(6);
    }
}
