/*
 * Filters log lines by their tag and passes the rest to the engine's default log. A tagged line
 * goes through Write, which records the tag, drops the line if that tag is switched off and
 * otherwise hands it on; untagged lines and exceptions skip this test. The two tag sets belong to
 * one instance, while the default log behind them is shared by all. An instance receives what is
 * written to EngineLog.Current once SetEngineLogger has put it there, until ResetEngineLogger
 * brings the default log back.
 */
using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using Engine.Objects;

namespace Roded.Debugging;

/// <summary>Stands before the engine's log and drops what belongs to areas that are switched off.</summary>
public sealed class ConsoleLogger : ILogSink, ITagLogger
{
    public event Action<ConsoleLogger, string> TagAdded;
    public event Action<ConsoleLogger, string> TagDisabled;
    public event Action<ConsoleLogger, string> TagEnabled;
    public event Action<ConsoleLogger, string> TagRemoved;

    /// <summary>
    /// Held apart from EngineLog.Current on purpose: once an instance is the current log,
    /// forwarding to Current would call that instance again without end.
    /// </summary>
    private static readonly FilteredLog s_defaultLogger = EngineLog.Default;

    // Sets, really; loading threads log too.
    private readonly ConcurrentDictionary<string, bool> _disabledTags = new(StringComparer.OrdinalIgnoreCase);
    private readonly ConcurrentDictionary<string, bool> _tags = new(StringComparer.OrdinalIgnoreCase);

    public ConsoleLogger(IEnumerable<string> tags, IEnumerable<string> disabledTags)
    {
        ArgumentNullException.ThrowIfNull(tags);
        ArgumentNullException.ThrowIfNull(disabledTags);
        foreach (var tag in tags)
        {
            _tags[tag] = true;
        }
        // These go into the disabled set alone, so a tag missing from the first list appears in
        // Tags after it is first written to or set.
        foreach (var tag in disabledTags)
        {
            _disabledTags[tag] = true;
        }
    }

    /// <summary>Every tag that was seen or set.</summary>
    public IEnumerable<string> Tags => _tags.Keys;

    /// <summary>
    /// This and the next two properties act on the shared default log, so a change made through one
    /// instance holds for all.
    /// </summary>
    public ILogSink logHandler
    {
        get => s_defaultLogger.Handler;
        set => s_defaultLogger.Handler = value;
    }

    public bool logEnabled
    {
        get => s_defaultLogger.IsEnabled;
        set => s_defaultLogger.IsEnabled = value;
    }

    public LogType filterLogType
    {
        get => s_defaultLogger.Filter;
        set => s_defaultLogger.Filter = value;
    }

    /// <summary>Makes a logger the one that everybody writes to.</summary>
    public static void SetEngineLogger(ILogSink logger)
    {
        ArgumentNullException.ThrowIfNull(logger);
        EngineLog.Current = logger;
    }

    public static void ResetEngineLogger() => EngineLog.Current = s_defaultLogger;

    /// <summary>A tag that was never seen is enabled.</summary>
    public bool IsTagEnabled(string tag)
    {
        ArgumentNullException.ThrowIfNull(tag);
        return !_disabledTags.ContainsKey(tag);
    }

    public void SetTagEnabled(string tag, bool isEnabled)
    {
        ArgumentNullException.ThrowIfNull(tag);
        Note(tag);
        // Both calls return whether the state really changed, and an event is raised just then:
        // disabling "Net" and then "NET" raises TagDisabled once, since case doesn't count.
        if (isEnabled ? _disabledTags.TryRemove(tag, out _) : _disabledTags.TryAdd(tag, true))
        {
            (isEnabled ? TagEnabled : TagDisabled)?.Invoke(this, tag);
        }
    }

    public void RemoveTag(string tag)
    {
        ArgumentNullException.ThrowIfNull(tag);
        // The switch is forgotten too, without TagEnabled: a removed tag counts as enabled, and is
        // added anew when it is next written to.
        _disabledTags.TryRemove(tag, out _);
        if (_tags.TryRemove(tag, out _))
        {
            Guard.Raise(TagRemoved, this, tag);
        }
    }

    public bool IsLogTypeAllowed(LogType logType) => BuildInfo.IsDevelopmentBuild && s_defaultLogger.Allows(logType);

    public void Log(LogType logType, string message, EngineObject context = null) => s_defaultLogger.Write(logType, null, message, context);

    public void Log(LogType logType, string tag, string message, EngineObject context = null) => Write(logType, tag, message, context);

    public void Log(string message) => Log(LogType.Log, message);

    public void Log(string tag, string message, EngineObject context = null) => Write(LogType.Log, tag, message, context);

    public void LogWarning(string tag, string message, EngineObject context = null) => Write(LogType.Warning, tag, message, context);

    public void LogError(string tag, string message, EngineObject context = null) => Write(LogType.Error, tag, message, context);

    public void LogFormat(LogType logType, string format, params object[] args) => Log(logType, Format(format, args));

    /// <summary>
    /// Calls the handler directly instead of the default log's own Write, and does nothing when no
    /// handler is set.
    /// </summary>
    public void LogFormat(LogType logType, EngineObject context, string format, params object[] args)
        => logHandler?.Write(logType, null, Format(format, args), context);

    public void LogException(Exception exception) => s_defaultLogger.WriteException(exception, null);

    public void LogException(Exception exception, EngineObject context) => logHandler?.WriteException(exception, context);

    public void Write(LogType type, string tag, string message, object context)
    {
        if (tag is not null)
        {
            // Noted before the test, so that Tags also lists a disabled tag whose lines are all
            // dropped.
            Note(tag);
            if (_disabledTags.ContainsKey(tag))
            {
                return;
            }
        }
        s_defaultLogger.Write(type, tag, message, context);
    }

    /// <summary>
    /// An exception arrives here without a tag, so none can be tested; Devorni.LogException asks
    /// IsTagEnabled beforehand.
    /// </summary>
    public void WriteException(Exception exception, object context) => s_defaultLogger.WriteException(exception, context);

    private static string Format(string format, object[] args) => string.Format(CultureInfo.InvariantCulture, format, args);

    private void Note(string tag)
    {
        // TryAdd succeeds for one thread alone, so two threads that bring the same new tag raise
        // TagAdded once.
        if (_tags.TryAdd(tag, true))
        {
            Guard.Raise(TagAdded, this, tag);
        }
    }
}
