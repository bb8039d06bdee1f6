using System.IO;

namespace Roded.Platforms.Plugins;

/// <summary>On a desktop the files that come with the game lie open.</summary>
[PluginClass("com.roded.downloads.AssetDownloader")]
internal static class DesktopPackage
{
    public static bool fileExists(string path) => File.Exists(path);

    public static byte[] loadFileBytes(string path) => File.ReadAllBytes(path);

    public static string loadFileText(string path) => File.ReadAllText(path);

    /// <summary>Does nothing, as nothing ever calls back here.</summary>
    public static void registerCallbackHandler(string name)
    {
    }
}
