using System.Collections.Generic;
using Engine;

namespace Roded.CrashReports;

/// <summary>One step on the way to a crash.</summary>
public sealed record BreadcrumbData(string Message = "", LogType LogType = LogType.Log, IReadOnlyDictionary<string, string> Attributes = null);

/// <summary>Keeps attributes and breadcrumbs until crash reports are on and can take them.</summary>
public static class BacktraceWrapper
{
    // Reports may stay off for the whole run; only the newest steps would tell anything anyway.
    private const int MostBreadcrumbs = 100;

    private static readonly Dictionary<string, string> _queuedAttributes = [];
    private static readonly Queue<BreadcrumbData> _queuedBreadcrumbs = new();

    public static IReadOnlyDictionary<string, string> QueuedAttributes => _queuedAttributes;

    public static IReadOnlyCollection<BreadcrumbData> QueuedBreadcrumbs => _queuedBreadcrumbs;

    public static void SetAttributes(IReadOnlyDictionary<string, string> attributes)
    {
        foreach (var (name, value) in attributes)
        {
            _queuedAttributes[name] = value;
        }
    }

    public static void SetAttributes(string attributeName, string attributeValue) => _queuedAttributes[attributeName] = attributeValue;

    public static void LogBreadcrumb(string message, LogType logType, IReadOnlyDictionary<string, string> attributes)
    {
        if (_queuedBreadcrumbs.Count == MostBreadcrumbs)
        {
            _queuedBreadcrumbs.Dequeue();
        }
        _queuedBreadcrumbs.Enqueue(new BreadcrumbData(message, logType, attributes));
    }
}
