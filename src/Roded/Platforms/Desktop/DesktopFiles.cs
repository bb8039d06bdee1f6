using Engine;
using Engine.Device;

namespace Roded.Platforms.Plugins;

/// <summary>A desktop has one place for the game's files, and no card to put beside it.</summary>
[PluginClass("com.roded.saving.AndroidFileStorage")]
internal static class DesktopFileStorage
{
    public static string getExternalFilesDir() => null;

    public static string getFilesDir() => App.Options.UserFolder;
}

/// <summary>No backup of a desktop asks for single values, so they lie among the preferences.</summary>
[PluginClass("com.roded.platforms.android.google.backup.RodedGoogleBackup")]
internal static class DesktopBackup
{
    private const string Prefix = "RodedTelemetry:";

    public static void backupDataChanged()
    {
    }

    public static string loadRodedTelemetrySharedPreferencesValue(string key) => Preferences.GetText(Prefix + key);

    public static void removeRodedTelemetrySharedPreferencesKey(string key) => Preferences.Delete(Prefix + key);
}
