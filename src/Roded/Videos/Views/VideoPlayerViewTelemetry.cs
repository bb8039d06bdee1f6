/*
 * Turns the start, the end and the skipping of a film into analytics events, but only for the two
 * intros known by name. VideoPlayerView calls the three playback methods with the film's name,
 * Tell picks the event that fits it, and LogTelemetryEvent sends it. A film of any other name
 * sends nothing.
 */
using System;
using Roded.Analytics;

namespace Roded.Videos.Views;

/// <summary>Tells whether the films at the beginning are seen or skipped.</summary>
public static class VideoPlayerViewTelemetry
{
    public const string DebugTag = "Videos";

    public static class EventNames
    {
        public const string RodedIntroStarted = "Intro.Roded_Started";
        public const string RodedIntroCompleted = "Intro.Roded_Completed";
        public const string GameIntroStarted = "Intro.Game_Started";
        public const string GameIntroCompleted = "Intro.Game_Completed";
    }

    public static class ResultParameterValues
    {
        public const string NotSkipped = "not skipped";
        public const string Skipped = "skipped";
    }

    public static class VideoNames
    {
        public const string RodedIntro = "RodedSplashScreen";
        public const string GameIntro = "Intro";
    }

    public static void OnPlaybackStarted(string name) => Tell(name, EventNames.RodedIntroStarted, EventNames.GameIntroStarted, null);

    public static void OnPlaybackCompleted(string name) => Tell(name, EventNames.RodedIntroCompleted, EventNames.GameIntroCompleted, ResultParameterValues.NotSkipped);

    /// <summary>
    /// Shares its event with a film seen to the end; only the result parameter tells the two apart.
    /// </summary>
    public static void OnPlaybackSkipped(string name) => Tell(name, EventNames.RodedIntroCompleted, EventNames.GameIntroCompleted, ResultParameterValues.Skipped);

    /// <summary>
    /// A null result, as at the start of a film, sends no parameters at all rather than an empty
    /// entry.
    /// </summary>
    public static void LogTelemetryEvent(string eventName, string result)
        => RodedTelemetry.LogEvent(eventName, result is null ? null : new() { ["result"] = result }, ignoreWhitelist: false);

    /// <summary>
    /// The whole name must match, though not its case: "INTRO" counts as the game's intro, "Intro2"
    /// as neither. A null name matches nothing.
    /// </summary>
    private static void Tell(string name, string forRoded, string forGame, string result)
    {
        if (string.Equals(name, VideoNames.RodedIntro, StringComparison.OrdinalIgnoreCase))
        {
            LogTelemetryEvent(forRoded, result);
        }
        else if (string.Equals(name, VideoNames.GameIntro, StringComparison.OrdinalIgnoreCase))
        {
            LogTelemetryEvent(forGame, result);
        }
    }
}
