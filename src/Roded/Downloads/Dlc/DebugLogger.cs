using Engine.Device;
using Roded.Debugging;

namespace Roded.Downloads.Dlc;

/// <summary>What becomes of packs, step by step, for developers who have switched it on in their preferences.</summary>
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
}
