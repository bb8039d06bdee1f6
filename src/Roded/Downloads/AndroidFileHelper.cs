using Engine.Objects;
using Roded.Platforms.Plugins;

namespace Roded.Downloads;

/// <summary>Reads files out of the application's package, by their full paths.</summary>
public static class AndroidFileHelper
{
    private const string JavaClassName = "com.roded.downloads.AssetDownloader";

    public static bool Exists(string path) => Plugin.CallStatic<bool>(JavaClassName, "fileExists", path);

    public static byte[] ReadAllBytes(string path) => Plugin.CallStatic<byte[]>(JavaClassName, "loadFileBytes", path);

    public static string ReadAllText(string path) => Plugin.CallStatic<string>(JavaClassName, "loadFileText", path);

    /// <summary>The plug-in calls this object by its name.</summary>
    public static void RegisterCallbackHandler(SceneObject caller) => Plugin.CallStatic(JavaClassName, "registerCallbackHandler", caller.Name);
}
