using Engine.Device;

namespace Roded.Platforms.Android;

/// <summary>What is kept for the system's own backup. A desktop has none that asks, so the values lie among the preferences.</summary>
public static class GoogleBackupInterop
{
    private const string Prefix = "RodedTelemetry:";

    /// <summary>Tells the backup that there is something new.</summary>
    public static void BackupDataChanged()
    {
    }

    /// <summary>Empty when there is none.</summary>
    public static string LoadRodedTelemetrySharedPreferencesValue(string key) => Preferences.GetText(Prefix + key);

    public static void RemoveRodedTelemetrySharedPreferencesKey(string key) => Preferences.Delete(Prefix + key);
}
