using Engine;
using Engine.Device;

namespace Roded.Saving.Android;

/// <summary>Where the game may keep files. A desktop has one place for them and no card to put beside it.</summary>
public static class AndroidFileStorage
{
    public static string InternalFilesPath => App.Options.UserFolder;

    /// <summary>Null where there is no such place.</summary>
    public static string ExternalFilesPath => null;

    public static string PreferredFilesPath => InternalFilesPath;

    public static bool IsExternalStorageWritable => false;

    public static bool FileExists(string path) => System.IO.File.Exists(path);
}
