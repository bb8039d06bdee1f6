using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Roded.CrashReports;

/// <summary>A step that led to a crash.</summary>
public sealed record BreadcrumbData(string Message = "", LogType LogType = LogType.Log, IReadOnlyDictionary<string, string> Attributes = null);

/// <summary>Keeps the last steps for a crash report. Reports are written on other threads than the game's.</summary>
public static class BacktraceWrapper
{
    // Older steps are dropped, as they say little about a crash.
    private const int MostBreadcrumbs = 100;

    private static readonly Dictionary<string, string> _queuedAttributes = [];
    private static readonly Queue<BreadcrumbData> _queuedBreadcrumbs = new();

    /// <summary>Which kinds of steps are worth keeping; null for all.</summary>
    internal static Func<LogType, bool> Keeps { get; set; }

    public static IReadOnlyDictionary<string, string> QueuedAttributes
    {
        get
        {
            lock (_queuedAttributes)
            {
                return new Dictionary<string, string>(_queuedAttributes);
            }
        }
    }

    public static IReadOnlyCollection<BreadcrumbData> QueuedBreadcrumbs
    {
        get
        {
            lock (_queuedBreadcrumbs)
            {
                return [.. _queuedBreadcrumbs];
            }
        }
    }

    public static void SetAttributes(IReadOnlyDictionary<string, string> attributes)
    {
        lock (_queuedAttributes)
        {
            foreach (var (name, value) in attributes ?? Enumerable.Empty<KeyValuePair<string, string>>())
            {
                _queuedAttributes[name] = value;
            }
        }
    }

    public static void SetAttributes(string attributeName, string attributeValue) => SetAttributes(new Dictionary<string, string> { [attributeName] = attributeValue });

    public static void LogBreadcrumb(string message, LogType logType, IReadOnlyDictionary<string, string> attributes)
    {
        if (Keeps?.Invoke(logType) == false)
        {
            return;
        }
        lock (_queuedBreadcrumbs)
        {
            if (_queuedBreadcrumbs.Count == MostBreadcrumbs)
            {
                _queuedBreadcrumbs.Dequeue();
            }
            _queuedBreadcrumbs.Enqueue(new BreadcrumbData(message, logType, attributes));
        }
    }
}
