/*
 * Adds up real frame time for one named event and carries its id and its parameters, kept as JSON
 * text. Time grows only in Update, which has to be called once per frame and counts between Start
 * and Stop. ToHashtable and FromHashtable turn a timer into data that can be saved and back again.
 * Whether it was running is not part of that data, so a restored timer stands still until Start is
 * called.
 */
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine;
using Roded.Extensions;
using Roded.Json;
using Roded.Pausing;

namespace Roded.Analytics.TimedEvents;

/// <summary>Measures in real time how long one thing takes.</summary>
public sealed class TelemetryTimer(string eventName, string parametersJson)
{
    public const string SerializedIdKey = "EVENT_ID";
    public const string SerializedNameKey = "EVENT_NAME";
    public const string SerializedTimeKey = "ACCUMULATED_TIME";
    public const string SerializedParametersKey = "PARAMETERS_JSON";
    public const string ParametersStringDelimiter = "; ";

    // A frame this long was no play: the game was away.
    private const float LongestFrame = 1;

    /// <summary>Stands still while the game is paused.</summary>
    public bool IsHandlingPauseManager { get; set; }

    public bool IsStarted { get; private set; }

    /// <summary>Seconds.</summary>
    public float AccumulatedTime { get; set; }

    public string EventId { get; set; }

    public string EventName { get; set; } = eventName;

    public string ParametersJson { get; set; } = parametersJson;

    /// <summary>
    /// Parsed anew from ParametersJson at each read, so a change to the returned dictionary doesn't
    /// reach the timer. Null values stay null.
    /// </summary>
    public Dictionary<string, string> ParametersDictionary
        => (ParametersJson ?? "").HashtableFromJson().Cast<DictionaryEntry>().ToDictionary(static entry => (string)entry.Key, static entry => entry.Value?.ToString());

    /// <summary>All parameters except the id, in the order of their names.</summary>
    public string ParametersString => JsonToParametersString(ParametersJson);

    /// <summary>
    /// With reset false the time so far is kept: a timer stopped at 4 seconds goes on from 4.
    /// </summary>
    public void Start(bool reset)
    {
        if (reset)
        {
            Reset();
        }
        IsStarted = true;
    }

    public void Stop() => IsStarted = false;

    /// <summary>
    /// Stops the timer as well, which is why Start sets IsStarted only after calling this.
    /// </summary>
    public void Reset() => (AccumulatedTime, IsStarted) = (0, false);

    public void Update()
    {
        if (!IsStarted || (IsHandlingPauseManager && PauseManager.Instance.IsPaused))
        {
            return;
        }
        // Such a frame is reported and left out whole, not cut down to the limit: 1.5 seconds add
        // nothing, while exactly 1 second still counts in full.
        if (Clock.UnscaledDelta > LongestFrame)
        {
            RodedTelemetry.LogEvent("DEBUG.Timer.DeltaTime", new Dictionary<string, string>
            {
                ["AccumulatedTime"] = AccumulatedTime.ToString(CultureInfo.InvariantCulture),
                ["UnscaledDeltaTime"] = Clock.UnscaledDelta.ToString(CultureInfo.InvariantCulture),
                ["EventName"] = EventName,
            }, ignoreWhitelist: false);
            return;
        }
        AccumulatedTime += Clock.UnscaledDelta;
    }

    public Hashtable ToHashtable() => new()
    {
        [SerializedNameKey] = EventName, [SerializedTimeKey] = (double)AccumulatedTime, [SerializedParametersKey] = ParametersJson, [SerializedIdKey] = EventId,
    };

    public void FromHashtable(Hashtable data)
    {
        EventName = data.GetValue(SerializedNameKey, EventName);
        AccumulatedTime = data.GetValue(SerializedTimeKey, AccumulatedTime);
        ParametersJson = data.GetValue(SerializedParametersKey, ParametersJson);
        EventId = data.GetValue(SerializedIdKey, EventId);
    }

    /// <summary>
    /// Sorted by ordinal comparison because a Hashtable has no order to rely on. The texts b = 2
    /// and a = 1 give "a: 1; b: 2", with the id left out.
    /// </summary>
    internal static string JsonToParametersString(string json)
        => string.Join(ParametersStringDelimiter, (json ?? "").HashtableFromJson().Cast<DictionaryEntry>().Where(static entry => !SerializedIdKey.Equals(entry.Key))
            .OrderBy(static entry => (string)entry.Key, System.StringComparer.Ordinal).Select(static entry => $"{entry.Key}: {entry.Value as string}"));
}
