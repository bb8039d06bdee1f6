using System.Collections.Generic;
using Engine;

namespace Roded.CrashReports;

/// <summary>The framework's own access to the steps in crash reports.</summary>
public static class RodedBacktraceWrapper
{
    public static void SetAttributes(IReadOnlyDictionary<string, string> attributes)
    {
        if (attributes is not null)
        {
            BacktraceWrapper.SetAttributes(attributes);
        }
    }

    public static void SetAttributes(string attributeName, string attributeValue)
        => BacktraceWrapper.SetAttributes(attributeName, attributeValue);

    public static void LogBreadcrumb(string message, LogType logType, IReadOnlyDictionary<string, string> attributes = null)
        => BacktraceWrapper.LogBreadcrumb(message, logType, attributes);
}
