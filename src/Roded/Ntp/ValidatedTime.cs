using System;
using System.Globalization;
using Engine;
using Engine.Frame;
using Engine.Objects;
using Roded.Debugging;
using Roded.Initialization;
using Roded.Networking;
using Roded.Patterns.Singleton;
using Roded.Saving;

namespace Roded.Ntp;

/// <summary>
/// The time, for things that a player could hurry by changing the clock. It begins as the device's time, follows a time server as soon as
/// one answers, and says whether it can be trusted, which it can for a while after each answer.
/// </summary>
public sealed class ValidatedTime : SingletonComponent<ValidatedTime>
{
    private const string Tag = nameof(ValidatedTime);

    // Saves are found by these names, whatever the class is called.
    private const string s_secondsSinceServerResponseKey = "Roded.Ntp.ValidatedTime.SecondsSinceServerResponse";
    private const string s_utcServerTimeKey = "Roded.Ntp.ValidatedTime.UtcServerTime";

    private const float SecondsPerAttempt = 1;

    private static readonly TimeSpan s_shortestSleep = TimeSpan.FromMinutes(1);

    private static NtpClient s_ntpClient;
    private static ValidatedTimeConfiguration s_configuration;
    private static bool s_hasReceivedServerResponse;

    // The last answer that wasn't believed.
    private static DateTime s_doubted;

    // How far the device's clock was ahead when a server answered.
    private static TimeSpan s_deviceAhead;

    private static DateTime s_referenceTime = DateTime.UtcNow;
    private static double s_referenceTimestamp;

    private int _lastInterval = -1;

    /// <summary>A server told a newer time.</summary>
    public static event Action<ValidatedTime> ResponseReceived;

    public static event Action<bool> TrustChanged;

    /// <summary>
    /// Goes on while the game is paused, and doesn't go back with the device's clock. If that leaps ahead it may have slept: so does this, until a
    /// server says otherwise.
    /// </summary>
    public static DateTime UtcTime
    {
        get => s_referenceTime.AddSeconds(Clock.RealTime - s_referenceTimestamp);
        private set => (s_referenceTime, s_referenceTimestamp) = (value, Clock.RealTime);
    }

    public static DateTime LocalTime => UtcTime.ToLocalTime();

    public static bool IsTrusted => IsClientTimeTrusted(UtcTime, UtcServerTime, SecondsSinceServerResponse, s_configuration);

    /// <summary>The device's clock.</summary>
    internal static TimeProvider Device { get; set; } = TimeProvider.System;

    private static DateTime DeviceTime => Device.GetUtcNow().UtcDateTime;

    private static DateTime UtcServerTime
    {
        get => DateTime.TryParse(Load(s_utcServerTimeKey), CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var time)
            ? time : DateTime.MinValue;
        set => Save(s_utcServerTimeKey, value.ToString(CultureInfo.InvariantCulture));
    }

    private static int SecondsSinceServerResponse
    {
        get => int.TryParse(Load(s_secondsSinceServerResponseKey), NumberStyles.Any, CultureInfo.InvariantCulture, out var seconds) ? seconds : 0;
        set => Save(s_secondsSinceServerResponseKey, value.ToString(CultureInfo.InvariantCulture));
    }

    public static void InitializeOnLoad() => PrewarmInstance();

    public override string ToString()
        => string.Create(CultureInfo.InvariantCulture, $"IsTrusted: \"{IsTrusted}\", LocalTime: \"{LocalTime}\", UtcTime: \"{UtcTime}\"");

    protected override void Initialize()
    {
        base.Initialize();
        s_configuration = DataAsset.Create<ValidatedTimeConfiguration>();
        s_configuration.Load();
        SaveManager.Existing?.AddEncryptedKey(s_secondsSinceServerResponseKey);
        SaveManager.Existing?.AddEncryptedKey(s_utcServerTimeKey);
        Refresh();
    }

    protected override void OnEnabled() => RodedInternetReachability.Existing?.ReachabilityChanged += OnReachabilityChanged;

    protected override void OnDisabled() => RodedInternetReachability.Existing?.ReachabilityChanged -= OnReachabilityChanged;

    protected override void OnFrame()
    {
        // Real time stands still while the machine sleeps, and its clock goes on.
        if (!App.Options.HasFixedClock && DeviceTime - s_deviceAhead - UtcTime > s_shortestSleep)
        {
            UtcTime = DeviceTime - s_deviceAhead;
            Refresh();
        }
        // True in the first frame of each interval.
        var length = s_configuration.RefreshInterval;
        var interval = length > 0 ? (int)(Clock.RealTime / length) : _lastInterval + 1;
        if (interval == _lastInterval)
        {
            return;
        }
        _lastInterval = interval;
        SecondsSinceServerResponse += length;
        if (!IsTrusted)
        {
            Refresh();
        }
    }

    protected override void OnAppPauseChanged(bool isPaused)
    {
        if (!isPaused)
        {
            Refresh();
        }
    }

    private void OnReachabilityChanged(bool isReachable)
    {
        if (isReachable)
        {
            Refresh();
        }
    }

    private void Refresh()
    {
        if (!s_hasReceivedServerResponse)
        {
            UtcTime = DeviceTime;
        }
        if (RodedInternetReachability.Instance.IsInternetReachable && FrameworkSettings.Find<NtpSettings>().IsEnabled)
        {
            s_ntpClient.RequestInternetTime(OnResponse, null, SecondsPerAttempt);
        }
    }

    private void OnResponse(DateTime time)
    {
        Devorni.LogFormat(Tag, "NTP Time Received: {0}", time);
        if (!IsBelieved(time))
        {
            return;
        }
        (s_doubted, s_deviceAhead) = (default, DeviceTime - time);
        var wasTrusted = IsTrusted;
        s_hasReceivedServerResponse = true;
        SecondsSinceServerResponse = 0;
        UtcServerTime = time;
        UtcTime = time;
        Guard.Raise(ResponseReceived, this);
        if (IsTrusted is var isTrusted && isTrusted != wasTrusted)
        {
            Guard.Raise(TrustChanged, isTrusted);
        }
    }

    // Any server may be wrong. So what is far from the device's clock counts once another answer says the same, and what is far before the last
    // answer only if the device's clock says so, too: otherwise a wrong answer from the future would hold for good.
    private bool IsBelieved(DateTime time)
    {
        var margin = s_configuration.ErrorMargin;
        var isBack = UtcServerTime - time > margin;
        // Saved without its fraction.
        if (!isBack && time < UtcServerTime.AddSeconds(1))
        {
            return false;
        }
        var isNear = (DeviceTime - time).Duration() <= margin;
        var isConfirmed = (time - s_doubted).Duration() <= margin;
        if (isBack ? isNear && isConfirmed : isNear || isConfirmed)
        {
            return true;
        }
        var isFirst = s_doubted == default;
        s_doubted = time;
        if (isFirst)
        {
            Refresh();
        }
        return false;
    }

    private static bool IsClientTimeTrusted(DateTime clientTime, DateTime serverTime, int drift, ValidatedTimeConfiguration configuration)
        => Alive(configuration) && (clientTime - serverTime).Duration() <= configuration.ErrorMargin && configuration.ErrorMargin.TotalSeconds > drift;

    private static string Load(string key) => SaveManager.Existing?.Load(key, null);

    // Takes effect in one of the next frames.
    private static void Save(string key, string value) => SaveManager.Existing?.SaveThreadSafe(key, value);

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Start()
    {
        s_ntpClient = new NtpClient();
        s_configuration = null;
        s_hasReceivedServerResponse = false;
        (s_doubted, s_deviceAhead, Device) = (default, default, TimeProvider.System);
        UtcTime = DeviceTime;
        ResponseReceived = null;
        TrustChanged = null;
    }
}
