using Roded.Platforms.Plugins;

namespace Roded.Platforms.Android;

/// <summary>Tells the system's backup which values to keep, and reads those of earlier versions.</summary>
public static class GoogleBackupInterop
{
    private const string JavaClassName = "com.roded.platforms.android.google.backup.RodedGoogleBackup";

    public static void BackupDataChanged() => Plugin.CallStatic(JavaClassName, "backupDataChanged");

    /// <summary>May be null or empty when there is none.</summary>
    public static string LoadRodedTelemetrySharedPreferencesValue(string key)
        => Plugin.CallStatic<string>(JavaClassName, "loadRodedTelemetrySharedPreferencesValue", key);

    public static void RemoveRodedTelemetrySharedPreferencesKey(string key)
        => Plugin.CallStatic(JavaClassName, "removeRodedTelemetrySharedPreferencesKey", key);
}
