/*
 * Describes the game to telemetry at launch: Invoke registers the user properties and then logs
 * the launch events. Most properties are handed over as functions, so their code runs later and
 * possibly many times, and must cope with services that are missing. The days since the last
 * launch are the exception, as finding them overwrites the saved date; the first answer is kept
 * for the rest of the run.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using Engine.Frame;
using Roded.ABTesting;
using Roded.Advertisements.Telemetry;
using Roded.Advertising.Helpers;
using Roded.Analytics;
using Roded.Analytics.Services;
using Roded.Authentication;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Localization;
using Roded.Ntp;
using Roded.Platforms;
using Roded.RodedNetwork;
using Roded.Services;
using Roded.Settings;

namespace Roded.Initialization.Launch.Analytics;

/// <summary>Tells telemetry, once the game has started, how it is set up and how often it has been played.</summary>
public sealed class LaunchTelemetryAction : ScriptableAction
{
    public const string LastLaunchDateKey = "DefaultDynamicUserProperties.LastLaunchDate";

    /// <summary>
    /// Used for writing and for reading the saved date. After a change, dates saved in the old form
    /// would go through the looser second parse in GetDaysSince.
    /// </summary>
    private const string DateFormat = "MM/dd/yyyy";
    private const string Unknown = "Unknown";

    // Computed once a run, since asking also notes today.
    private static string s_daysSinceLastLaunch = "";

    /// <summary>
    /// Falls back to "Unknown" if the service is missing or has no locale yet.
    /// </summary>
    private static string Language => CoreServices.TryGet<ILocalizationService>(out var localization) && localization.Locale is { } locale ? locale.ID : Unknown;

    /// <summary>
    /// Null without the hardware service; the display properties then report 0.
    /// </summary>
    private static IDisplay Display => CoreServices.Get<IHardwareService>()?.GetDevice<IDisplay>();

    public override void Invoke()
    {
        SetUserProperty("DEVICE_LOCATION", TelemetryLocationInfo.GetNativeCountryCode);
        // A missing service counts as not authenticated and gives "False".
        SetUserProperty("INTERNAL_DEVICE", static () => (CoreServices.TryGet<IAuthenticationService>(out var service) && service.IsAuthenticated).ToString());
        SetUserProperty("IS_USING_VALIDATED_TIME", static () => ValidatedTime.IsTrusted.ToString());
        SetUserProperty("IS_MUSIC_ENABLED", static () => UserPreferences.MusicEnabled.ToString());
        SetUserProperty("IS_VOICEOVER_ENABLED", static () => UserPreferences.VoiceoversEnabled.ToString());
        SetUserProperty("LANGUAGE", static () => Language);
        SetUserProperty("LOCATION", TelemetryLocationInfo.GetStoreLocation);
        SetUserProperty("NB_DAYS_SINCE_LAST_LOGIN", GetDaysSinceLastLaunch);
        SetUserProperty("PLATFORM", static () => "Google");
        SetUserProperty("DEVICE_DISPLAY_WIDTH", static () => Text(Display?.Resolution.X ?? 0));
        SetUserProperty("DEVICE_DISPLAY_HEIGHT", static () => Text(Display?.Resolution.Y ?? 0));
        SetUserProperty("DEVICE_DISPLAY_DPI", static () => Text(Display?.DensityDpi ?? 0));
        // The diagonal in pixels divided by the density: 300 by 400 at 100 dots per inch gives 500
        // / 100 = 5.
        SetUserProperty("DEVICE_DISPLAY_SIZE", static () => Text(GetDisplaySize(Display)));

        // The tracker is set up and started before the properties below are registered, since
        // their functions read its figures.
        PlayTimeTrackerEvents.Initialize();
        AdvertisementHelper.StartPlaytimeTracker();
        SetUserProperty("TOTAL_PLAYTIME_MIN", static () => Text(PlayTimeTrackerEvents.PlayTimeTracking.TotalPlaytime));
        SetUserProperty("TOTAL_PLAYTIME_MIN_CURRENT_INSTALL", static () => Text(PlayTimeTrackerEvents.PlayTimeTracking.TotalPlaytimeCurrentInstall));
        SetUserProperty("TOTAL_PLAYTIME_CALENDAR_MONTHS", static () => Text(PlayTimeTrackerEvents.PlayTimeTracking.ActiveCalendarMonths));
        SetUserProperty("TOTAL_PLAYTIME_30DAY_MONTHS", static () => Text(PlayTimeTrackerEvents.PlayTimeTracking.Active30DayMonths));
        SetUserProperty("DAILY_PLAYTIME", static () => Text(PlayTimeTrackerEvents.GetDailyPlaytime()));
        SetUserProperty("TOTAL_NB_SESSIONS_CURRENT_INSTALL", static () => Text(PlayTimeTrackerEvents.PlayTimeTracking.SessionsCurrentInstall));
        SetUserProperty("TOTAL_NB_ACTIVE_DAYS", static () => Text(PlayTimeTrackerEvents.PlayTimeTracking.ActiveDays));

        // These two are plain values, as they don't change during a run. "dev" stands in when
        // there is no service or no revision.
        SetUserProperty("APP_VERSION", App.Options.Version);
        SetUserProperty("BUILD_NUMBER", CoreServices.Get<IApplicationService>()?.Revision ?? "dev");
        // Subscribed before Initialize, so that a change raised during it already updates the
        // properties.
        TelemetryLocationInfo.InfoChanged += TelemetryServiceManager.UpdateUserProperties;
        TelemetryLocationInfo.Initialize();
        // Comes last, so that the properties are registered before the first events are logged.
        TriggerTelemetryEvents();
    }

    /// <summary>The value is asked for anew each time the properties are passed on.</summary>
    public static void SetUserProperty(string key, Func<string> value)
    {
        // A null is refused here, at the call that passed it, and not later when telemetry asks
        // for the value.
        ArgumentNullException.ThrowIfNull(key);
        ArgumentNullException.ThrowIfNull(value);
        TelemetryServiceManager.SetUserProperty(key, value);
    }

    public static void SetUserProperty(string key, string value)
    {
        ArgumentNullException.ThrowIfNull(key);
        ArgumentNullException.ThrowIfNull(value);
        TelemetryServiceManager.SetUserProperty(key, value);
    }

    /// <summary>
    /// A date in the saved format is compared by calendar day: saved yesterday and started at 00:05
    /// today gives 1. Any other readable moment is compared by full 24 hours, so 23 hours give 0.
    /// Text that can't be read gives 0, and so does a date in the future, for example after the
    /// clock was set back.
    /// </summary>
    internal static int GetDaysSince(string saved, DateTime now)
        => DateTime.TryParseExact(saved, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) ? Math.Max(0, (now.Date - date).Days)
            : DateTime.TryParse(saved, CultureInfo.InvariantCulture, DateTimeStyles.None, out var moment) ? Math.Max(0, (now - moment).Days)
            : 0;

    // Inches across; 0 when the screen doesn't say.
    private static double GetDisplaySize(IDisplay display)
        => display is { DensityDpi: > 0 } ? Math.Sqrt((double)display.Resolution.X * display.Resolution.X + (double)display.Resolution.Y * display.Resolution.Y) / display.DensityDpi : 0;

    private static string GetDaysSinceLastLaunch()
    {
        // Empty means not yet computed, since a number never turns into empty text.
        if (s_daysSinceLastLaunch.Length == 0)
        {
            var now = DateTime.Now;
            // The old date has to be read before today's is saved over it, or the answer would be
            // 0 at each launch. Both steps use the same moment, so midnight can't fall between
            // them.
            s_daysSinceLastLaunch = Text(GetDaysSince(TelemetryMemory.Load(LastLaunchDateKey, ""), now));
            TelemetryMemory.Save(LastLaunchDateKey, now.ToString(DateFormat, CultureInfo.InvariantCulture));
        }
        return s_daysSinceLastLaunch;
    }

    private static void TriggerTelemetryEvents()
    {
        RodedTelemetry.StartTimedEvent("Timer.AppLaunchToHome", null, ignoreWhitelist: false);
        Tell("Settings.Settings_Language", Language);
        Tell("Settings.Settings_Music", OnOff(UserPreferences.MusicEnabled));
        Tell("Settings.Settings_SoundEffects", OnOff(UserPreferences.SoundEffectsEnabled));
        Tell("Settings.Settings_VoiceOvers", OnOff(UserPreferences.VoiceoversEnabled));
        // User may be null, in which case both steps are skipped.
        RodedNetworkService.User?.BuildUserProperties();
        RodedNetworkService.User?.LogInitEvents();
        if (ABTest.Configuration is { } groups)
        {
            // Noted even when no event is due. The event itself is logged only if the groups ask
            // for it and, unlike the others here, it ignores the whitelist.
            groups.LaunchTelemetryWasTriggered = true;
            if (groups.DetailsUpdatedEventRequired)
            {
                RodedTelemetry.LogEvent(ABTest.DetailsUpdatedTelemetry, null, ignoreWhitelist: true);
            }
        }
    }

    private static void Tell(string eventName, string result) => RodedTelemetry.LogEvent(eventName, new Dictionary<string, string> { ["result"] = result }, ignoreWhitelist: false);

    private static string OnOff(bool isOn) => isOn ? "On" : "Off";

    /// <summary>
    /// The invariant culture keeps the form the same on every device: 5.5 is never sent as "5,5".
    /// </summary>
    private static string Text(IFormattable number) => number.ToString(null, CultureInfo.InvariantCulture);

    /// <summary>
    /// Lets a new start compute the days again if the static value has outlived the last run.
    /// </summary>
    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset() => s_daysSinceLastLaunch = "";
}
