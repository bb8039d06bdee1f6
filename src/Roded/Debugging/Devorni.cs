/*
 * Offers static calls for logging that end in whichever log EngineLog.Current holds at that
 * moment. Messages, warnings and errors pass through overloads that fill in a missing tag or
 * context, then through Format where there are parameters, and last through the private Write; the
 * current log decides whether the tag lets them pass. Exceptions are tested here instead, because
 * the engine's call for them takes no tag. Crash-report facts and native lines go their own ways,
 * past the tag switches. Two helpers turn lists of tags into text and back.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine;
using Engine.Objects;
using Roded.CrashReports;

namespace Roded.Debugging;

/// <summary>
/// The one way to log, for the framework and the game. The tag names the area ("Services"); texts are formatted the same
/// on every device. Exceptions are only written while the current log has tags that can be switched off.
/// </summary>
public static class Devorni
{
    /// <summary>
    /// Used by the overloads that take no tag, so switching "DEFAULT" off in the current log
    /// silences all of those together.
    /// </summary>
    public const string DefaultTag = "DEFAULT";
    public const string AllTagsKey = "DEVORNI_ALL_TAGS";
    public const string DisabledTagsKey = "DEVORNI_DISABLED_TAGS";

    public static List<string> AllTags { get; set; } = [];

    /// <summary>
    /// No line is tested against this list here. The switches live in the current log, and a
    /// ConsoleLogger copies the tags it is given, so later changes to the list don't reach it.
    /// </summary>
    public static List<string> DisabledTags { get; set; } = [];

    public static INativeLogger NativeLogger { get; set; }

    public static void Log(string message, EngineObject context = null) => Log(DefaultTag, message, context);

    public static void Log(string tag, string message, EngineObject context = null) => Write(LogType.Log, tag, message, context);

    /// <summary>
    /// The null is the context; the string that follows it makes the compiler choose the overload
    /// below and not this one again.
    /// </summary>
    public static void LogFormat(string tag, string format, params object[] parameters) => LogFormat(tag, null, format, parameters);

    /// <summary>
    /// The text is formatted before the current log sees the tag, so a disabled tag still costs the
    /// formatting.
    /// </summary>
    public static void LogFormat(string tag, EngineObject context, string format, params object[] parameters)
        => Write(LogType.Log, tag, Format(format, parameters), context);

    public static void LogWarning(string message, EngineObject context = null) => LogWarning(DefaultTag, message, context);

    public static void LogWarning(string tag, string message, EngineObject context = null) => Write(LogType.Warning, tag, message, context);

    public static void LogWarningFormat(string tag, string format, params object[] parameters) => LogWarningFormat(tag, null, format, parameters);

    public static void LogWarningFormat(string tag, EngineObject context, string format, params object[] parameters)
        => Write(LogType.Warning, tag, Format(format, parameters), context);

    public static void LogError(string message, EngineObject context = null) => LogError(DefaultTag, message, context);

    public static void LogError(string tag, string message, EngineObject context = null) => Write(LogType.Error, tag, message, context);

    public static void LogErrorFormat(string tag, string format, params object[] parameters) => LogErrorFormat(tag, null, format, parameters);

    public static void LogErrorFormat(string tag, EngineObject context, string format, params object[] parameters)
        => Write(LogType.Error, tag, Format(format, parameters), context);

    public static void LogException(string message, EngineObject context = null) => LogException(DefaultTag, message, context);

    /// <summary>
    /// The exception is made but never thrown, so its StackTrace is null.
    /// </summary>
    public static void LogException(string tag, string message, EngineObject context = null) => LogException(tag, new Exception(message), context);

    public static void LogException(Exception exception, EngineObject context = null) => LogException(DefaultTag, exception, context);

    public static void LogException(string tag, Exception exception, EngineObject context = null)
    {
        // With a ConsoleLogger as the current log, asking doesn't add the tag to its Tags, and a
        // null tag throws here, whereas Write lets a null tag through untested.
        if (EngineLog.Current is ITagLogger logger && logger.IsTagEnabled(tag))
        {
            EngineLog.Exception(exception, context);
        }
    }

    public static void LogExceptionFormat(string tag, string format, params object[] parameters) => LogExceptionFormat(tag, null, format, parameters);

    public static void LogExceptionFormat(string tag, EngineObject context, string format, params object[] parameters)
        => LogException(tag, Format(format, parameters), context);

    /// <summary>Facts that go into every later crash report.</summary>
    public static void SetBacktraceAttributes(IReadOnlyDictionary<string, string> attributes) => RodedBacktraceWrapper.SetAttributes(attributes);

    public static void SetBacktraceAttributes(string attributeName, string attributeValue)
        => RodedBacktraceWrapper.SetAttributes(attributeName, attributeValue);

    /// <summary>A step that a later crash report will list.</summary>
    public static void LogBacktraceBreadcrumb(string message, LogType logType = LogType.Log, IReadOnlyDictionary<string, string> attributes = null)
        => RodedBacktraceWrapper.LogBreadcrumb(message, logType, attributes);

    /// <summary>
    /// Asks neither the tag switches nor EngineLog, and does nothing while NativeLogger is null.
    /// </summary>
    public static void LogNative(string tag, string message) => NativeLogger?.Log(tag, message);

    /// <summary>How a list of tags is kept under its key.</summary>
    internal static string TagsToText(IEnumerable<string> tags)
        => string.Concat(tags.Select(static tag => tag.Trim()).Where(static tag => tag.Length > 0).Select(static tag => tag + ","));

    /// <summary>
    /// Reads what TagsToText writes: " Net " and "UI" become "Net,UI," and come back as "Net" and
    /// "UI", the empty piece after the last comma being dropped. Spaces and semicolons separate as
    /// well, so a tag comes back whole only if it holds none of the three. Duplicates are kept.
    /// </summary>
    internal static List<string> TagsFromText(string text)
        => [.. text.Split([' ', ',', ';'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)];

    /// <summary>
    /// Without a current log the line is dropped silently.
    /// </summary>
    private static void Write(LogType type, string tag, string message, EngineObject context)
        => EngineLog.Current?.Write(type, tag, message, context);

    // A log line with a mistake in its format must not stop the game, and is written as it is.
    private static string Format(string format, object[] parameters)
    {
        try
        {
            return string.Format(CultureInfo.InvariantCulture, format, parameters);
        }
        catch (FormatException)
        {
            // "{0} of {1}" with a single parameter ends here and is written with its braces,
            // without the parameter. Other exceptions, such as the one for a null format, reach
            // the caller.
            return format;
        }
    }
}
