using System;
using System.IO;
using Engine;
using Engine.Device;
using Roded.Saving;

namespace Roded.Platforms.Plugins;

[PluginClass("com.roded.platforms.android.AndroidPlatform")]
internal static class DesktopPlatform
{
    /// <summary>A desktop knows programs by other names.</summary>
    public static bool isInstalled(string id) => false;

    public static bool logNative(string tag, string message)
    {
        Console.Error.WriteLine($"{tag}: {message}");
        return true;
    }

    /// <summary>Deletes all data and ends the game, which would write it again otherwise.</summary>
    public static void clearData(string package)
    {
        App.WriteLast(static () =>
        {
            Preferences.DeleteAll();
            var saves = UserFiles.PathOf(SaveManager.SaveFileDirectoryName);
            if (Directory.Exists(saves))
            {
                Directory.Delete(saves, recursive: true);
            }
        });
        App.Quit();
    }

    public static string GetExternalStorageDirectory() => App.Options.UserFolder;
}

/// <summary>The content isn't packed on desktops: its files lie in the content folder.</summary>
[PluginClass("com.roded.platforms.android.AndroidStreamingAssets")]
internal static class DesktopStreamingAssets
{
    public static bool fileExists(string uri) => File.Exists(Path.Combine(App.Options.ContentRoot, uri));
}
