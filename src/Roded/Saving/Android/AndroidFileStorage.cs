using System.IO;
using Engine;
using Roded.Platforms.Plugins;

namespace Roded.Saving.Android;

/// <summary>Where the game may keep files. A place that this device lacks is null.</summary>
public static class AndroidFileStorage
{
    private const string JavaClassName = "com.roded.saving.AndroidFileStorage";

    public static string InternalFilesPath => App.Options.UserFolder;

    public static string ExternalFilesPath => Plugin.CallStatic<string>(JavaClassName, "getExternalFilesDir");

    /// <summary>Where there is more room, as the system sees it.</summary>
    public static string PreferredFilesPath => Plugin.CallStatic<string>(JavaClassName, "getFilesDir");

    public static bool IsExternalStorageWritable => ExternalFilesPath is not null;

    public static bool FileExists(string path) => File.Exists(path);
}
