using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Roded.Debugging;

namespace Roded.Downloads.Dlc;

/// <summary>Logs each step of a download, for developers who have switched that on in their preferences.</summary>
public static class DebugLogger
{
    public const string LoggingEnabledKey = "DLCLoggingEnabled";

    public static bool IsLoggingEnabled => BuildInfo.IsDevelopmentBuild && Preferences.GetInt(LoggingEnabledKey) != 0;

    public static void Log(string message)
    {
        if (IsLoggingEnabled)
        {
            Devorni.Log(nameof(DLCService), message);
        }
    }

    /// <summary>Logs the result of a comparison, if there is any.</summary>
    public static void Log(string heading, IReadOnlyDictionary<string, DLCManifestContentData> contents)
    {
        if (contents.Count > 0 && IsLoggingEnabled)
        {
            Log(heading + string.Concat(contents.Select(static content => $"\nContent name: {content.Key} Content: {content.Value}")));
        }
    }
}
