/*
 * Keeps one TelemetryTimer per event name, advances them all from a hook in the player loop, and
 * raises OnEventEnded with a timer when its time is to be reported. StartTimedEvent and
 * EndTimedEvent control single events, while Update also saves, flushes at intervals and splits
 * long measurements. The timers are saved as JSON together with a hash, and the constructor loads
 * and reports what an earlier manager with the same key left behind. FlushTimedEvent is where a
 * measurement is reported: a running timer then begins again at 0, a stopped one is removed.
 * Dispose has to be called to take the hook out again.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Engine.Device;
using Engine.Frame;
using Engine.Objects;
using Roded.Debugging;
using Roded.FrameHooks;
using Roded.Json;
using Roded.Pausing;

namespace Roded.Analytics.TimedEvents;

/// <summary>
/// Measures how long named things take, also over a restart of the game, and tells when one is over. Each owner makes its own,
/// and disposes of it.
/// </summary>
public sealed class TimedEventsManager : IDisposable
{
    /// <summary>
    /// Goes into the hash that is saved beside the timers. After a change of this text,
    /// measurements saved before no longer match and are dropped at loading.
    /// </summary>
    private const string TimerValidationHashSalt = "paws-on-the-clock";

    private readonly DateTime _initializationTime = DateTime.Now;
    /// <summary>
    /// By event name. Besides running timers it holds stopped ones that were below FlushThreshold
    /// and wait to be resumed. The key has to equal the timer's EventName, because Update flushes
    /// by that name.
    /// </summary>
    private readonly Dictionary<string, TelemetryTimer> _eventTimers = [];
    private readonly string _saveManagerKey;
    private readonly string _sessionId;

    private bool _isLoggingEnabled = true;
    private float _autoFlushTimer;
    private float _autoSaveTimer;
    private int _eventCount;

    /// <summary>
    /// The order matters: the logger has to listen before FlushSavedTimers runs, or measurements
    /// from an earlier run would be reported without reaching the table.
    /// </summary>
    public TimedEventsManager(string saveManagerKey = "TimedTelemetryEvents")
    {
        _saveManagerKey = saveManagerKey;
        _sessionId = GetSessionId();
        Logger = new TimedEventsLogger(saveManagerKey);
        OnEventEnded += Logger.LogEvent;
        PlayerLoopHooks.AddSubsystem<UpdatePhase>(typeof(TimedEventsManager), Update);
        FlushSavedTimers();
    }

    /// <summary>A measurement is over, or a part of one.</summary>
    public Action<TelemetryTimer> OnEventEnded { get; set; }

    /// <summary>Called when the saved measurements were tampered with, and have been dropped.</summary>
    public Action OnLoadValidationFailed { get; set; }

    public TimedEventsLogger Logger { get; }

    public bool IsDebugEnabled { get; set; }

    /// <summary>
    /// Setting it switches the Logger too. Reading gives the value last set here, even if
    /// Logger.IsEnabled was changed directly since.
    /// </summary>
    public bool IsLoggingEnabled { get => _isLoggingEnabled; set => Logger.IsEnabled = _isLoggingEnabled = value; }

    /// <summary>Stands still while the game is paused.</summary>
    public bool IsHandlingPauseManager { get; set; }

    public bool IsPaused { get; set; }

    /// <summary>Seconds after which all measurements are told of so far; 0 for never.</summary>
    public float AutoFlushInterval { get; set; }

    /// <summary>
    /// In seconds of the scaled clock. At 0 the timers are saved in each Update.
    /// </summary>
    public float AutoSaveInterval { get; set; } = 5;

    /// <summary>In seconds: shorter measurements are kept until they go on, and longer ones are sent in parts of this length. 0 for no limit.</summary>
    public float FlushThreshold { get; set; }

    private string TimerValidationHashKey => _saveManagerKey + "Validation";

    /// <summary>
    /// Takes out the same delegate that the constructor put in, so that Update is no longer called.
    /// Timers are neither flushed nor saved here; the next manager with this key finds the state of
    /// the last SaveTimers.
    /// </summary>
    public void Dispose()
    {
        PlayerLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(TimedEventsManager), Update);
        OnEventEnded -= Logger.LogEvent;
    }

    /// <param name="parameters">May be null; the measurement's id is added to them.</param>
    public void StartTimedEvent(string eventName, Dictionary<string, string> parameters)
    {
        if (string.IsNullOrEmpty(eventName))
        {
            return;
        }
        // Ends a measurement of the same name first. If that one reached FlushThreshold it is
        // reported and removed, and a new timer with a new id follows. If it stayed below, it is
        // still in the dictionary and goes on: with a threshold of 10, one ended at 4 seconds
        // continues from 4 under its old id, and the new parameters are not used.
        EndTimedEvent(eventName, null);
        if (_eventTimers.TryGetValue(eventName, out var kept))
        {
            kept.Start(reset: false);
            Log("Resumed timed event \"{0}\" ({1:N6})...", eventName, kept.AccumulatedTime);
            return;
        }
        parameters ??= [];
        // Written into the caller's own dictionary if one was given, before it is turned into
        // JSON, so that the id is part of the parameters as well as of EventId.
        var id = parameters[TelemetryTimer.SerializedIdKey] = GetEventId(_sessionId);
        var timer = new TelemetryTimer(eventName, parameters.ToJson()) { EventId = id };
        timer.Start(reset: true);
        _eventTimers[eventName] = timer;
        Log("Started timed event \"{0}\" ({1})", eventName, GetParametersString(parameters));
    }

    public void EndTimedEvent(string eventName, Dictionary<string, string> parameters)
    {
        if (string.IsNullOrEmpty(eventName) || !_eventTimers.TryGetValue(eventName, out var timer))
        {
            return;
        }
        // Has to come before the flush: FlushTimedEvent removes only a stopped timer and would let
        // a running one begin again.
        timer.Stop();
        var seconds = timer.AccumulatedTime;
        // Over the cutoff the measurement is dropped with an error, without OnEventEnded.
        // Otherwise it is kept when below FlushThreshold and reported when it has reached it.
        if (seconds > RodedTelemetry.TimerCutoffThreshold)
        {
            _eventTimers.Remove(eventName);
            Devorni.LogError(string.Create(CultureInfo.InvariantCulture, $"Removed timed event {eventName} (over cutoff: {seconds} / {RodedTelemetry.TimerCutoffThreshold})."));
        }
        else if (seconds < FlushThreshold)
        {
            Log("Ended timed event \"{0}\" without flush (below threshold: {1:N6} / {2:N6}).", eventName, seconds, FlushThreshold);
        }
        else
        {
            FlushTimedEvent(eventName);
            Log("Ended timed event \"{0}\" ({1:N6}).", eventName, seconds);
        }
    }

    /// <summary>
    /// For the debug log. The entries a = 1 and b = 2 first give " a: 1, b: 2,", and trimming
    /// leaves "a: 1, b: 2". Null gives an empty text.
    /// </summary>
    internal static string GetParametersString(Dictionary<string, string> parameters)
        => string.Concat((parameters ?? []).Select(static entry => $" {entry.Key}: {entry.Value},")).TrimStart(' ').TrimEnd(',');

    /// <summary>
    /// Derived from the device and the moment this manager was made, so a later manager gets
    /// another id. It needs _initializationTime, which is set before the constructor's body runs.
    /// </summary>
    private string GetSessionId() => GetMd5HashString(DeviceFacts.Id + _initializationTime.Ticks.ToString(CultureInfo.InvariantCulture));

    /// <summary>
    /// Counts up from 0 within one manager: the ids end in _0, _1, _2.
    /// </summary>
    private string GetEventId(string sessionId) => $"{sessionId}_{_eventCount++}";

    private static string GetMd5HashString(string text) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    private void Update()
    {
        // Stands before the pause check, so saving goes on while the measurements stand still.
        _autoSaveTimer += Clock.Delta;
        if (_autoSaveTimer >= AutoSaveInterval)
        {
            _autoSaveTimer = 0;
            SaveTimers();
        }
        if (IsPaused || (IsHandlingPauseManager && PauseManager.Instance.IsPaused))
        {
            return;
        }
        if (AutoFlushInterval > 0 && (_autoFlushTimer += Clock.Delta) >= AutoFlushInterval)
        {
            _autoFlushTimer = 0;
            FlushSavedTimers();
        }
        // Goes through a copy, because a handler of OnEventEnded may start another event, and
        // adding to the dictionary would break the enumeration.
        foreach (var timer in _eventTimers.Values.ToArray())
        {
            timer.Update();
            // A part ends with the first frame beyond the threshold, so it is a little longer:
            // with 10, a timer at 9.99 that gains 0.02 is reported with 10.01 and begins at 0.
            if (FlushThreshold > 0 && timer.AccumulatedTime > FlushThreshold)
            {
                FlushTimedEvent(timer.EventName);
            }
        }
    }

    // Sends what was measured. An event that still runs begins again at 0.
    private void FlushTimedEvent(string eventName)
    {
        if (!_eventTimers.TryGetValue(eventName, out var timer))
        {
            return;
        }
        // Raised before the reset, so that handlers see the measured time. They get the timer
        // itself and not a copy: whoever needs the values later has to take them now.
        Guard.Raise(OnEventEnded, timer);
        Log("Flushed timed event \"{0}\" ({1:N6}).", eventName, timer.AccumulatedTime);
        if (timer.IsStarted)
        {
            timer.Start(reset: true);
        }
        else
        {
            _eventTimers.Remove(eventName);
        }
    }

    /// <summary>
    /// Reports all timers, those below FlushThreshold too. Saving comes last, so that the stored
    /// state no longer holds the times just reported.
    /// </summary>
    private void FlushSavedTimers()
    {
        foreach (var (name, timer) in LoadTimers())
        {
            // A timer already in memory wins over a saved one of the same name.
            _eventTimers.TryAdd(name, timer);
        }
        if (_eventTimers.Count > 0)
        {
            Log("Flushing {0} timed events...", _eventTimers.Count);
        }
        foreach (var name in _eventTimers.Keys.ToArray())
        {
            FlushTimedEvent(name);
        }
        SaveTimers();
    }

    private void SaveTimers()
    {
        // Serialized once, since the saved text and its hash have to match to the letter when they
        // are loaded.
        var text = SerializeEventTimers();
        TelemetryMemory.Save(_saveManagerKey, text);
        TelemetryMemory.Save(TimerValidationHashKey, GetMd5HashString(TimerValidationHashSalt + text));
        LogAll("Saved timed event \"{0}\" ({1:N6}).", "Saved {0} timed events.", _eventTimers);
    }

    private Dictionary<string, TelemetryTimer> LoadTimers()
    {
        var text = TelemetryMemory.Load(_saveManagerKey, "");
        // Text of length 0 isn't checked. On a mismatch the result is empty, and the SaveTimers at
        // the end of FlushSavedTimers then overwrites the rejected data.
        if (text.Length > 0 && !string.Equals(TelemetryMemory.Load(TimerValidationHashKey, ""), GetMd5HashString(TimerValidationHashSalt + text), StringComparison.OrdinalIgnoreCase))
        {
            Log("Failed to load timed events.");
            RodedTelemetry.LogDebug("Failed to load timed events. Invalid hash.", null);
            Guard.Raise(OnLoadValidationFailed);
            return [];
        }
        var timers = DeserializeEventTimers(text);
        LogAll("Loaded timed event \"{0}\" ({1:N6}).", "Loaded {0} timed events.", timers);
        return timers;
    }

    private string SerializeEventTimers() => new Hashtable(_eventTimers.ToDictionary(static entry => entry.Key, static entry => entry.Value.ToHashtable())).ToJson();

    private static Dictionary<string, TelemetryTimer> DeserializeEventTimers(string text)
    {
        var timers = new Dictionary<string, TelemetryTimer>();
        foreach (DictionaryEntry entry in text.HashtableFromJson())
        {
            // Entries that aren't tables themselves are passed over. The others start with their
            // key as the name, and FromHashtable then fills in the saved values.
            if (entry.Value is Hashtable data)
            {
                var timer = timers[(string)entry.Key] = new TelemetryTimer((string)entry.Key, "");
                timer.FromHashtable(data);
            }
        }
        return timers;
    }

    /// <summary>
    /// The first format gets the name and the seconds of each timer, the second only the count, and
    /// is left out when there are none.
    /// </summary>
    private void LogAll(string each, string all, Dictionary<string, TelemetryTimer> timers)
    {
        foreach (var (name, timer) in timers)
        {
            Log(each, name, timer.AccumulatedTime);
        }
        if (timers.Count > 0)
        {
            Log(all, timers.Count);
        }
    }

    private void Log(string format, params object[] values)
    {
        if (IsDebugEnabled)
        {
            Devorni.Log(nameof(TimedEventsManager), $"[{_saveManagerKey}] {string.Format(CultureInfo.InvariantCulture, format, values)}");
        }
    }
}
